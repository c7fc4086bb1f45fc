#pragma once
#include "engine/scene/Component.h"
#include "ui/touch/YmInputController.h"

// Keeps fingers and the back key off everything while a sequence runs. It lies on a node that fills the screen,
// which is active exactly so long; the UI root brings one along. A scope holds a TouchBlock.
class GlobalEventInterrupter final : public Component, public EscapeBlocker {
    COMPONENT(GlobalEventInterrupter)
public:
    static GlobalEventInterrupter* Instance(); // one for the whole run, never none
    void StarInterruptEvent();
    void StopInterruptEvent();       // what others have begun goes on
    bool IsEventInterrupted() const; // also while a popup that opens by itself is on its way

private:
    int m_Running = 0;
};
