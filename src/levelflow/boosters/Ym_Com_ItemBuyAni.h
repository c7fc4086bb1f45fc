#pragma once
#include "level/display/Ym_FightFlyAni.h"

class Picture;

// A bought booster swells where it was sold, and flies into its card.
class Ym_Com_ItemBuyAni final : public Ym_FightFlyAni {
    COMPONENT(Ym_Com_ItemBuyAni)
public:
    void SetIcon(Picture* icon);
    void FlyTo(glm::vec2 start, Node& target, float speed); // flights a second
};
