#pragma once
#include "ui/dialogs/GlobalEventInterrupter.h"

// Keeps fingers off the screen for as long as it lives: a task that is stopped can't leave them blocked.
class TouchBlock {
public:
    TouchBlock() { m_Interrupter->StarInterruptEvent(); }
    TouchBlock(const TouchBlock&) = delete;
    ~TouchBlock() {
        if (m_Interrupter) m_Interrupter->StopInterruptEvent();
    }

private:
    Ref<GlobalEventInterrupter> m_Interrupter{GlobalEventInterrupter::Instance()};
};
