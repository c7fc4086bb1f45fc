#pragma once
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "map/camera/YmTouchAbleGameObject.h"
#include "ui/dialogs/Bound.h"

// A gift at sea: the kit's <scene-gift>, with the place where the boat stops for it.
class YachtGift final : public Component, public Bound {
    COMPONENT(YachtGift)
public:
    int RewardLevel = 0; // the lv of its row

    Child<MapTouchAbleGameObject> m_Touch{this, "gift"};
    Child<Node> m_Box{this, "gift/box"}, m_OverBox{this, "gift/tip"}, m_Stop{this, "YachtGiftPosition"};
    Child<Animator> m_BalloonAnimator{this, "ani", MayMiss}; // of the one that hangs in the air

    void Describe(Fields& f) override { f("RewardLevel", &RewardLevel); }
    void Awake() override { Bind(*GetNode()); }
};
