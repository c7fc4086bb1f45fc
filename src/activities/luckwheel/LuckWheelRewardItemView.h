#pragma once
#include "config/rewards/WheelRewardConfig.h"
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// A field of the wheel, or its line on the page of chances.
class LuckWheelRewardItemView final : public Component, public Bound {
    COMPONENT(LuckWheelRewardItemView)
public:
    void SetData(const WheelRewardConfig& config);
    Task<> ShowLight(); // ends when it has flashed
    void RemoveLight() { _animator->SetBool(ID_ANI_SHOW_LIGHT, false); }

private:
    static constexpr AnimatorId ID_ANI_SHOW_LIGHT = "ShowLight";
    Child<Text> _countText{this, "num"};
    Child<Image> _icon{this, "icon"};
    Child<Animator> _animator{this, "checkLight", MayMiss};
};
