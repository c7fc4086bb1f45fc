#include "engine/draw/Painter.h"

#include "engine/draw/Batches.h"

void Painter::Begin(Batches& batches, glm::ivec2 size) {
    m_Batches = &batches;
    m_Size = size;
}

void Painter::Look(const Affine& view, const Box& area) {
    m_View = view;
    m_KnownClip = nullptr;
    m_Batches->SetArea({{area.min.x, m_Size.y - area.max.y}, {area.max.x, m_Size.y - area.min.y}});
}

Mesh& Painter::Scratch() {
    m_Scratch.Clear();
    return m_Scratch;
}

const Clip* Painter::ClipInPixels() {
    if (!m_Scope->clip) return nullptr;
    if (m_KnownClip != m_Scope->clip) {
        m_KnownClip = m_Scope->clip;
        m_Clip = m_KnownClip->At(m_View);
    }
    return &m_Clip;
}

namespace {

// Cuts a convex shape at the line from a to b; what lies left of it stays.
void CutAt(std::vector<Corner>& shape, std::vector<Corner>& next, glm::vec2 a, glm::vec2 b) {
    next.clear();
    auto side = [&](const Corner& corner) { return (b.x - a.x) * (corner.place.y - a.y) - (b.y - a.y) * (corner.place.x - a.x); };
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const Corner &from = shape[i], &to = shape[i + 1 < shape.size() ? i + 1 : 0];
        float before = side(from), after = side(to);
        if (before >= 0) next.push_back(from);
        if ((before >= 0) == (after >= 0)) continue;
        float part = before / (before - after);
        auto mix = [part](float one, float other) { return one + (other - one) * part; };
        const Colour &c = from.colour, &d = to.colour;
        next.push_back({glm::mix(from.place, to.place, part),
                        glm::mix(from.uv, to.uv, part),
                        {mix(c.r, d.r), mix(c.g, d.g), mix(c.b, d.b), mix(c.a, d.a)}});
    }
    std::swap(shape, next);
}

std::uint8_t ToByte(float value) { return std::uint8_t(std::clamp(value, 0.f, 1.f) * 255 + 0.5f); }

} // namespace

void Painter::Repeat(const Stroke& stroke, const Affine& moved, float alpha) {
    const Clip clip = stroke.clip ? stroke.clip->At(moved) : Clip();
    DrawScope scope = stroke.scope;
    scope.alpha *= alpha;
    scope.clip = stroke.clip ? &clip : nullptr;
    const DrawScope* before = std::exchange(m_Scope, &scope);
    Draw(stroke.mesh, moved * stroke.place, stroke.material.Get());
    m_Scope = before, m_KnownClip = nullptr;
}

void Painter::Draw(const Mesh& given, const Affine& place, const Material* material) {
    if (m_Record) {
        auto clip = m_Scope->clip ? std::optional(*m_Scope->clip) : std::nullopt;
        return m_Record->push_back({given, place, material ? material->Copy() : nullptr, *m_Scope, std::move(clip)});
    }
    const Effect* effect = material ? material->GetEffect() : nullptr;
    const Mesh* mesh = &given;
    if (effect && effect->apply) {
        m_Changed = given;
        effect->apply(*material, m_Changed);
        mesh = &m_Changed;
    }
    if (mesh->triangles.empty()) return;

    Affine toPixels = m_View * place;
    Box around{glm::vec2(1e30f), glm::vec2(-1e30f)};
    m_Places.clear();
    for (auto& corner : mesh->corners) {
        glm::vec2 at = m_Places.emplace_back(toPixels * corner.place);
        around = {glm::min(around.min, at), glm::max(around.max, at)};
    }
    const Clip* clip = ClipInPixels();
    if (around.max.x < 0 || around.max.y < 0 || around.min.x > m_Size.x || around.min.y > m_Size.y) return;
    if (around.min.x == around.max.x || around.min.y == around.max.y) return;
    if (clip && !clip->around.Touches(around)) return;

    Batches::Look look{.grey = effect && effect->grey, .blend = mesh->blend};
    glm::vec2 uvStart(0), uvSize(0);
    if (mesh->picture) {
        const Corner &a = mesh->corners[mesh->triangles[0]], &b = mesh->corners[mesh->triangles[1]];
        float design = glm::length((b.uv - a.uv) * mesh->picture->Size());
        float pixels = glm::length(m_Places[mesh->triangles[1]] - m_Places[mesh->triangles[0]]);
        auto& piece = mesh->picture->For(design > 0 ? pixels / design : 1);
        if (!piece.texture) return;
        look.texture = piece.texture.Raw();
        uvStart = {piece.uv.min.x, piece.uv.max.y}; // the lower left corner
        uvSize = {piece.uv.Size().x, -piece.uv.Size().y};
    }
    auto put = [&](Batches::Corner& into, glm::vec2 at, const Corner& corner) {
        Colour colour = (look.grey ? corner.colour.Grey() : corner.colour) * m_Scope->tint;
        glm::vec2 uv = glm::clamp(uvStart + corner.uv * uvSize, 0.f, 1.f); // rounded a hair beyond, SDL would draw none of the batch
        into = {at.x, m_Size.y - at.y, ToByte(colour.r), ToByte(colour.g), ToByte(colour.b), ToByte(colour.a * m_Scope->alpha), uv.x, uv.y};
    };
    auto flipped = [&](const Box& box) { return Box{{box.min.x, m_Size.y - box.max.y}, {box.max.x, m_Size.y - box.min.y}}; };

    if (!clip || (clip->within.Holds(around.min) && clip->within.Holds(around.max))) {
        auto room = m_Batches->Add(look, flipped(around), int(mesh->corners.size()), int(mesh->triangles.size()));
        for (std::size_t i = 0; i < mesh->corners.size(); ++i) put(room.corners[i], m_Places[i], mesh->corners[i]);
        for (std::size_t i = 0; i < mesh->triangles.size(); ++i) room.triangles[i] = room.first + mesh->triangles[i];
        return;
    }
    around = {glm::max(around.min, clip->around.min), glm::min(around.max, clip->around.max)};
    for (std::size_t i = 0; i + 2 < mesh->triangles.size(); i += 3) {
        m_Cut.clear();
        for (int k = 0; k < 3; ++k) {
            m_Cut.push_back(mesh->corners[mesh->triangles[i + k]]);
            m_Cut.back().place = m_Places[mesh->triangles[i + k]];
        }
        for (std::size_t k = 0; k < clip->outline.size() && !m_Cut.empty(); ++k)
            CutAt(m_Cut, m_CutNext, clip->outline[k], clip->outline[k + 1 < clip->outline.size() ? k + 1 : 0]);
        if (m_Cut.size() < 3) continue;
        auto room = m_Batches->Add(look, flipped(around), int(m_Cut.size()), int(m_Cut.size() - 2) * 3);
        for (std::size_t k = 0; k < m_Cut.size(); ++k) put(room.corners[k], m_Cut[k].place, m_Cut[k]);
        for (std::size_t k = 2; k < m_Cut.size(); ++k) {
            int* triangle = room.triangles + (k - 2) * 3;
            triangle[0] = room.first, triangle[1] = room.first + int(k) - 1, triangle[2] = room.first + int(k);
        }
    }
}
