#pragma once
#include "map/camera/YmTouchAbleGameObject.h"

// Something tappable that also tells when the finger leaves it, be that a tap or not.
class KitchenTouchedProp final : public YmTouchAbleGameObject {
    COMPONENT(KitchenTouchedProp)
public:
    void SetToucheUpCallbackAction(Callback call) { m_ToucheUpCallback = std::move(call); }

private:
    Callback m_ToucheUpCallback;

    void OnTouchUp() override {
        TellLifted();
        YmTouchAbleGameObject::OnTouchUp();
    }
    void OnTouchCancel() override {
        TellLifted();
        YmTouchAbleGameObject::OnTouchCancel();
    }
    void TellLifted() {
        if (Callback call = m_ToucheUpCallback; call && IsTouched()) call();
    }
};
