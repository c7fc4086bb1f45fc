#pragma once
#include <glm/vec2.hpp>

// Where customers stand, and how bubbles and item buttons sit around them. World units, but for the anchored `ItemRightY`.
struct Ym_CustomerPosCfg {
    static constexpr float CInLeft = -11.7f, CInRight = 10.2f; // where they come in and leave, beyond every screen's edge

    float CPos_X[4], CPos_Y; // the four places, left to right
    glm::vec2 OrderScale;
    float OrderOffX, OrderY; // of a bubble from its customer
    float ItemRightY, ItemRightScale;
};

inline constexpr Ym_CustomerPosCfg Ym_CustomerPosCfgIPhone{{-3.85f, -1.45f, 0.95f, 3.35f}, 0.8f, {0.95f, 0.95f}, 0.3f, 0.045f, -288, 1};
inline constexpr Ym_CustomerPosCfg Ym_CustomerPosCfgPad{
    {-3.579f, -1.577f, 0.428f, 2.44f}, 0.8f, {0.87f, 0.87f}, 0.175f, 0.15f, -370, 0.85f};

// For what the level's camera shows now, by its width / height.
inline const Ym_CustomerPosCfg& CustomerScaleConfig(float aspect) {
    return aspect < 1.512f ? Ym_CustomerPosCfgPad : Ym_CustomerPosCfgIPhone;
}
