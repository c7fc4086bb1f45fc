#include "engine/draw/SpriteRenderer.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

constexpr float PixelsPerUnit = 100;

glm::vec2 SpriteRenderer::Size() const { return m_Size != glm::vec2(0) || !m_Picture ? m_Size : m_Picture->Size(); }

Box SpriteRenderer::Area() const {
    glm::vec2 size = Size() / PixelsPerUnit, min = -m_Pivot * size;
    return {min, min + size};
}

void SpriteRenderer::Draw(Painter& painter) {
    if (!m_Picture || m_Colour.a <= 0) return;
    Mesh& mesh = painter.Scratch();
    mesh.picture = m_Picture;
    mesh.AddPicture({-m_Pivot * Size(), (1.f - m_Pivot) * Size()}, m_Colour);
    float scale = 1 / PixelsPerUnit;
    Affine turned;
    turned.a = m_FlipX ? -scale : scale; // around the node, as a mirror would
    turned.d = m_FlipY ? -scale : scale;
    painter.Draw(mesh, GetNode()->World() * turned, m_Material.Get());
}

void SpriteRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("picture", &m_Picture);
    f("colour", &m_Colour);
    f("size", &m_Size);
    f("pivot", &m_Pivot);
    f("flipX", &m_FlipX);
    f("flipY", &m_FlipY);
    f("material", &m_Material);
}
