#pragma once
#include "engine/draw/Drawable.h"
#include "engine/text/Font.h"

// One line of text that stands in the world, 100 design pixels a unit, and has a depth like a picture.
class TextRenderer final : public Renderer {
    COMPONENT(TextRenderer)
public:
    std::string m_Text;
    Ref<Font> m_Font;
    TextStyle m_Style;
    Ref<Material> m_Material;
    glm::vec2 m_Pivot{0.5f}; // which of its points lies on the node; 0 0 is the baseline's left end

    Box Area() const override; // from the baseline to the capitals' upper edge
    void Draw(Painter& painter) override;
    void Describe(Fields& f) override;
};
