#pragma once
#include "engine/draw/Drawable.h"
#include "engine/draw/Material.h"
#include "engine/draw/Mesh.h"
#include "engine/scene/Affine.h"

#include <optional>

class Batches;

// Where drawables draw: it places, clips and batches triangles for one camera.
//     void Blob::Draw(Painter& painter) { painter.Draw(m_Mesh, GetNode()->World(), m_Material.Get()); }
class Painter {
public:
    struct Stroke { // one call of Draw, kept
        Mesh mesh;
        Affine place;
        Ref<Material> material;
        DrawScope scope;
        std::optional<Clip> clip; // in place of the scope's, which lives for one frame
    };

    void Draw(const Mesh& mesh, const Affine& place, const Material* material = nullptr);
    void Repeat(const Stroke& stroke, const Affine& moved, float alpha);

    const Affine& View() const { return m_View; } // from the world to pixels, counted from the lower left corner
    Mesh& Scratch();                              // an empty mesh, for whoever builds his anew each time

private:
    friend class DrawList;
    Affine m_View;
    glm::vec2 m_Size{0};
    const DrawScope* m_Scope = nullptr;
    Batches* m_Batches = nullptr;
    std::vector<Stroke>* m_Record = nullptr; // takes the strokes instead
    Mesh m_Scratch, m_Changed;
    std::vector<Corner> m_Cut, m_CutNext;
    std::vector<glm::vec2> m_Places;
    const Clip* m_KnownClip = nullptr; // whose outline in pixels ...
    Clip m_Clip;                       // ... this is

    void Begin(Batches& batches, glm::ivec2 size);
    void Look(const Affine& view, const Box& area);
    const Clip* ClipInPixels();
};
