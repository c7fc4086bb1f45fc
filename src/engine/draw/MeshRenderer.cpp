#include "engine/draw/MeshRenderer.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <glm/common.hpp>

Box MeshRenderer::Area() const {
    if (m_Mesh.corners.empty()) return {};
    Box box{m_Mesh.corners[0].place, m_Mesh.corners[0].place};
    for (auto& corner : m_Mesh.corners) box = {glm::min(box.min, corner.place), glm::max(box.max, corner.place)};
    return box;
}

void MeshRenderer::Draw(Painter& painter) { painter.Draw(m_Mesh, GetNode()->World(), m_Material.Get()); }

void MeshRenderer::Describe(Fields& f) {
    Renderer::Describe(f);
    f("picture", &m_Mesh.picture);
    f("material", &m_Material);
}
