#pragma once
#include "engine/core/Subscription.h"

#include <functional>

// Who wants the back key: dialogs, pages, scenes.
class YmEscapeListener {
public:
    virtual ~YmEscapeListener() = default;
    virtual bool OnEscapePressed() = 0; // true: handled

private:
    friend class YmInputController;
    Subscription m_Listens;
};

// A component that keeps the back key from everybody while it runs: a tutorial, the spinner.
class EscapeBlocker {
public:
    virtual ~EscapeBlocker() = default;
};

// Hands the back key to the listener that came last; one that doesn't handle it leaves it to the one before.
// Listeners that are destroyed or switched off are passed over.
class YmInputController {
public:
    static bool EscapeEventEnable(); // no dialog or turn is on its way

    static void AddEscapeListener(YmEscapeListener& listener); // once
    static void RemoveEscapeListener(YmEscapeListener& listener);
    static void ClearAllListener();
    static void SetOnCheckEvent(std::function<bool()> swallows); // asked before any listener

    static void DispatchEscapePressedEvent();

private:
    struct State;
    static State& The();
};
