#pragma once
#include <glm/vec2.hpp>

// Where customers stand, and how bubbles and item buttons sit around them. World units, but for the anchored `ItemRightY`.
struct Ym_CustomerPosCfg {
    float CInLeft, CInRight; // where they come in and leave
    float CPos_X[4], CPos_Y; // the four places, left to right
    glm::vec2 OrderScale;
    float OrderOffX, OrderY; // of a bubble from its customer
    float ItemRightY, ItemRightScale;

    static constexpr float PadRatio = 1.512f; // narrower screens are tablets
    static const Ym_CustomerPosCfg& ForScreen(float width, float height);
};

inline constexpr Ym_CustomerPosCfg Ym_CustomerPosCfgIPhone{
    -11.7f, 10.2f, {-3.85f, -1.45f, 0.95f, 3.35f}, 0.8f, {0.95f, 0.95f}, 0.3f, 0.045f, -288, 1};
inline constexpr Ym_CustomerPosCfg Ym_CustomerPosCfgPad{-8.6f, 8,    {-3.579f, -1.577f, 0.428f, 2.44f}, 0.8f, {1.1f, 1.1f}, 0.175f, 0.15f,
                                                        -370,  0.85f};

inline const Ym_CustomerPosCfg& Ym_CustomerPosCfg::ForScreen(float width, float height) {
    return width / height < PadRatio ? Ym_CustomerPosCfgPad : Ym_CustomerPosCfgIPhone;
}
