#pragma once
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/input/Touchable.h"
#include "engine/pictures/Colour.h"

// Something on a canvas that one sees: an image, a text, or triangles of one's own. Its mesh lies in the node's space and
// is built anew only when it is marked, or when size or colour have changed.
class Graphic : public Drawable, public Touchable {
public:
    Colour m_Colour;
    bool m_Touch = true; // fingers hit it; else they go through
    Ref<Material> m_Material;

    void MarkMesh() { m_Stale = true; }
    const Mesh& Triangles() const { return m_Mesh; } // as it was last drawn

    void Describe(Fields& f) override; // "colour", "touch", "material"
    void Draw(Painter& painter) override;
    bool Seen(const Box& view) const override;
    bool Holds(glm::vec2 world) const override;
    const Component& Self() const override { return *this; }
    DrawOrder TouchOrder(const DrawScope& scope) const override { return OrderIn(scope); }

protected:
    virtual void Build(Mesh& mesh) = 0;            // into an empty one
    virtual bool Changed() const { return false; } // a field was set since the last Build

private:
    bool m_Stale = true;
    Mesh m_Mesh;
    glm::vec2 m_BuiltSize{0};
    Colour m_BuiltColour;
};
