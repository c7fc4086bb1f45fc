#pragma once
#include <string>

// Where players get help. Whoever has such a desk registers it as Service<SupportDesk>.
class SupportDesk {
public:
    virtual ~SupportDesk() = default;
    virtual void ShowFaqSections(const std::string& entrance) = 0;
};

// Checks who is old enough to play. Its notices come in a MessagePopup; while EventMessageIsDirty is set, it raises no other.
class RealNameCheck {
public:
    virtual ~RealNameCheck() = default;
    virtual bool CanPayPirce(int /*cents*/) { return true; }
    virtual void PhurchaseSucesss(int /*cents*/) {} // counts for the month
    bool EventMessageIsDirty = false;
};
