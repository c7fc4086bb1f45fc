/*
 * Measures a line of text in design pixels and places it in world units around the pivot; Draw
 * takes its starting corner from Area, so both agree.
 */
#include "engine/text/TextRenderer.h"

#include "engine/draw/Material.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

constexpr float PixelsPerUnit = 100;

Box TextRenderer::Area() const {
    if (!m_Font) return {};
    // Text 200 by 50 pixels with pivot 0.5 0.5 is 2 by 0.5 units and starts at -1 -0.25.
    glm::vec2 size = glm::vec2(m_Font->Width(m_Text, m_Style.size), m_Font->CapHeight(m_Style.size)) / PixelsPerUnit, min = -m_Pivot * size;
    return {min, min + size};
}

void TextRenderer::Draw(Painter& painter) {
    if (!m_Font) return;
    Affine place = GetNode()->World() * Affine::Make(glm::vec3(0), 0, glm::vec3(1 / PixelsPerUnit));
    m_Font->Draw(painter, place, Area().min * PixelsPerUnit, m_Text, m_Style.With(m_Material.Get()));
}

void TextRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("text", &m_Text);
    f("font", &m_Font);
    f("style", &m_Style);
    f("material", &m_Material);
    f("pivot", &m_Pivot);
}
