#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"
#include "engine/pictures/Colour.h"
#include "engine/pictures/Picture.h"

// A picture in the world, 100 design pixels a unit.
class SpriteRenderer final : public Renderer {
    COMPONENT(SpriteRenderer)
public:
    Ref<Picture> m_Picture;
    Colour m_Colour;
    glm::vec2 m_Size{0};     // design pixels; 0: the picture's own
    glm::vec2 m_Pivot{0.5f}; // which of its points lies on the node
    bool m_FlipX = false, m_FlipY = false;
    Ref<Material> m_Material;

    glm::vec2 Size() const;
    Box Area() const override;
    void Draw(Painter& painter) override;
    void Describe(Fields& f) override;
};
