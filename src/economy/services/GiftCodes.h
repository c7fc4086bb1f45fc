#pragma once

// Codes that are worth a gift, as Service<GiftCodes>. While it is absent, the settings have no button for them.
class GiftCodes {
public:
    virtual ~GiftCodes() = default;
    virtual void AskForCode() = 0;
};
