#pragma once
#include "engine/core/Enum.h"
#include "engine/pictures/Colour.h"
#include "engine/pictures/Pixels.h"
#include "engine/scene/Affine.h"
#include "engine/scene/Component.h"
#include "engine/scene/Rect.h"

#include <glm/vec2.hpp>

enum class Layer : std::uint8_t;

// Several layers are joined: "Default,Map". World is all but UI, which has a camera of its own.
#define LAYER_MASKS(X) X(Default, 1) X(UI, 2) X(Map, 4) X(DebugTest, 8) X(World, 13) X(All, 15)
NAMED_ENUM(LayerMask, LAYER_MASKS)

// Shows a part of the world on a part of the screen. Its node's place is the middle of what it sees.
class Camera final : public Component {
    COMPONENT(Camera)
public:
    static constexpr int Order = -100;

    float m_Size = 3.6f;            // half the height that it sees, in units
    Box m_Viewport{{0, 0}, {1, 1}}; // fractions of the screen
    int m_Depth = 0;                // cameras with a greater one draw later, over the others
    LayerMask m_Layers = LayerMask::World;
    Colour m_Background{0, 0, 0, 0}; // clear: what was drawn before stays

    static Camera* Main();             // the first running one by draw order; none
    static std::vector<Camera*> All(); // running ones, in draw order
    bool Shows(Layer layer) const { return int(m_Layers) >> int(layer) & 1; }

    Box View() const;       // what it sees of the world; just holds it when the camera is turned
    Box ScreenArea() const; // where on the screen
    float Aspect() const;   // of its part of the screen
    float PixelsPerUnit() const;
    glm::vec2 ToScreen(glm::vec2 world) const;
    glm::vec2 ToWorld(glm::vec2 screen) const;
    glm::vec2 ToViewport(glm::vec2 world) const; // 0 0 is its lower left corner, 1 1 the upper right one
    glm::vec2 FromViewport(glm::vec2 point) const;

    // A part of the world as this camera would show it, with everything or only what lies below `only`. Smaller when no
    // picture can be so large, empty when nothing can be drawn here.
    Pixels Shoot(const Box& world, glm::ivec2 size, const Node* only = nullptr) const;

    Affine ToPixels() const; // from the world to the screen

    void OnEnable() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    static Affine Look(glm::vec2 at, float degrees, float pixelsPerUnit, glm::vec2 middle);
};
