#pragma once
#include "ui/touch/YmExecuteEvents.h"

#include <functional>

// Reports every press on its node or inside it. The press itself stays with whoever is hit.
class YmUITouchMask final : public Component, public YmIPointerDownHandler {
    COMPONENT(YmUITouchMask)
public:
    void SetTouchDownCallBack(std::function<void()> callback) { m_TouchDownCallBack = std::move(callback); }
    void OnPointerDown(PointerEvent&) override {
        if (auto callback = m_TouchDownCallBack) callback();
    }

private:
    std::function<void()> m_TouchDownCallBack;
};
