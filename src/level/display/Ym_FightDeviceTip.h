#pragma once
#include "ui/dialogs/Bound.h"
#include "ui/widgets/YmKitchenPlayerGuideTargetHandAnimator.h"

// A hand that points at a device when somebody doesn't know what to tap. Any tap takes it away.
class Ym_FightDeviceTip final : public Component, public Bound {
    COMPONENT(Ym_FightDeviceTip)
public:
    void Init();
    void ShowTip(Node& target); // in half a second, for three
    void HideTip();

private:
    Child<Node> m_FightTipHand{this, "hand"};
    Child<YmKitchenPlayerGuideTargetHandAnimator> m_HandAnimator{this, "hand/picture"};
    Task<> Point(Ref<Node> target);
};
