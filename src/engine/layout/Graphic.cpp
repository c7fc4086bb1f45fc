#include "engine/layout/Graphic.h"

#include "engine/draw/Painter.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void Graphic::Describe(Fields& f) {
    f("colour", &m_Colour);
    f("touch", &m_Touch);
    f("material", &m_Material);
}

void Graphic::Draw(Painter& painter) {
    glm::vec2 size = GetNode()->Size();
    if (m_Stale || size != m_BuiltSize || m_Colour != m_BuiltColour || Changed()) {
        m_Mesh.Clear();
        m_BuiltSize = size, m_BuiltColour = m_Colour, m_Stale = false;
        Build(m_Mesh);
    }
    if (!m_Mesh.triangles.empty()) painter.Draw(m_Mesh, GetNode()->World(), m_Material.Get());
}

bool Graphic::Seen(const Box& view) const { return m_Colour.a > 0 && GetNode()->WorldArea().Touches(view); }

bool Graphic::Holds(glm::vec2 world) const { return m_Touch && GetNode()->Area().Holds(GetNode()->ToLocal(world)); }
