#include "engine/MeshRenderer.h"

#include "engine/Fields.h"
#include "engine/Node.h"
#include "engine/Painter.h"

#include <glm/common.hpp>

Box MeshRenderer::WorldBox() const {
    const Affine& world = GetNode()->World();
    glm::vec2 start = m_Mesh.corners.empty() ? glm::vec2(0) : m_Mesh.corners[0].place;
    Box box{world * start, world * start};
    for (auto& corner : m_Mesh.corners) {
        glm::vec2 place = world * corner.place;
        box = {glm::min(box.min, place), glm::max(box.max, place)};
    }
    return box;
}

void MeshRenderer::Draw(Painter& painter) { painter.Draw(m_Mesh, GetNode()->World(), m_Material.Get()); }

void MeshRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("picture", &m_Mesh.picture);
    f("material", &m_Material);
}
