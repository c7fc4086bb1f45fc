#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"

// Triangles of one's own in the world: particles, trails, drawn shapes.
class MeshRenderer final : public Renderer {
    COMPONENT(MeshRenderer)
public:
    Mesh m_Mesh; // in the node's space
    Ref<Material> m_Material;

    Box Area() const override;
    void Draw(Painter& painter) override;
    void Describe(Fields& f) override;
};
