#include "engine/draw/Batches.h"

#include "engine/draw/Window.h"
#include "engine/pictures/Texture.h"

#include <SDL.h>
#include <algorithm>

static_assert(sizeof(Batches::Corner) == sizeof(SDL_Vertex));

void Batches::Begin(glm::ivec2 size) {
    m_Count = 0;
    m_CellsPerPixel = float(Cells) / glm::vec2(size);
    m_Areas.assign(1, {{0, 0}, size});
}

void Batches::SetArea(const Box& area) { m_Areas.push_back(area); }

Batches::Room Batches::Add(const Look& look, const Box& around, int corners, int triangles) {
    glm::ivec2 from = glm::clamp(glm::ivec2(around.min * m_CellsPerPixel), 0, Cells - 1);
    glm::ivec2 to = glm::clamp(glm::ivec2(around.max * m_CellsPerPixel), 0, Cells - 1);
    std::uint64_t columns = (~0ull >> (Cells - 1 - (to.x - from.x))) << from.x;

    int area = int(m_Areas.size()) - 1, found = -1;
    for (int i = m_Count - 1; i >= 0 && m_Batches[i].area == area; --i) { // the earliest, so that the later ones stay open to others
        Batch& batch = m_Batches[i];
        if (batch.look == look) found = i;
        if (std::any_of(&batch.covers[from.y], &batch.covers[to.y] + 1, [&](auto row) { return row & columns; })) break;
    }
    if (found < 0) {
        found = m_Count++;
        if (found == int(m_Batches.size())) m_Batches.emplace_back();
        Batch& fresh = m_Batches[found];
        fresh.look = look;
        fresh.area = area;
        fresh.corners.clear();
        fresh.triangles.clear();
        fresh.covers.fill(0);
    }
    Batch& batch = m_Batches[found];
    for (int row = from.y; row <= to.y; ++row) batch.covers[row] |= columns;
    int first = int(batch.corners.size()), start = int(batch.triangles.size());
    batch.corners.resize(first + corners);
    batch.triangles.resize(start + triangles);
    return {&batch.corners[first], &batch.triangles[start], first};
}

// The last rectangle that fills the target and lets nothing through.
int Batches::FirstSeen() const {
    const glm::vec2 size = m_Areas[0].max;
    auto atEdge = [](float at, float end) { return at < 0.1f || at > end - 0.1f; }; // of a pixel
    auto hidesAll = [&](const Batch& batch) {
        const auto& [texture, grey, blend] = batch.look;
        return batch.corners.size() == 4 && blend == Blend::Normal && (!texture || texture->Opaque()) &&
               m_Areas[batch.area] == m_Areas[0] && std::ranges::all_of(batch.covers, [](auto row) { return row == ~0ull; }) &&
               std::ranges::all_of(batch.corners, [&](auto& it) { return it.a == 255 && atEdge(it.x, size.x) && atEdge(it.y, size.y); });
    };
    for (int i = m_Count - 1; i > 0; --i)
        if (hidesAll(m_Batches[i])) return i;
    return 0;
}

void Batches::Submit() {
    constexpr SDL_BlendMode modes[] = {SDL_BLENDMODE_BLEND, SDL_BLENDMODE_ADD};
    SDL_Renderer* renderer = Window::GetRenderer();
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(renderer, &info);
    for (const Batch& batch : std::span(m_Batches).first(m_Count))
        if (batch.look.texture) batch.look.texture->Want(batch.look.grey);
    Texture::MakeRoom();
    int area = -1;
    for (int i = FirstSeen(); i < m_Count; ++i) { // what is hidden keeps its textures, for the moment when it is seen again
        Batch& batch = m_Batches[i];
        if (area != batch.area) {
            area = batch.area;
            glm::ivec2 from(glm::round(m_Areas[area].min)), to(glm::round(m_Areas[area].max));
            SDL_Rect rect{from.x, from.y, to.x - from.x, to.y - from.y};
            SDL_RenderSetClipRect(renderer, area ? &rect : nullptr);
        }
        SDL_Texture* texture = batch.look.texture ? batch.look.texture->Use(batch.look.grey) : nullptr;
        if (batch.look.texture && !texture) continue; // its pixels can't be had
        if (texture && info.flags & SDL_RENDERER_SOFTWARE) CutSafely(batch);
        SDL_BlendMode mode = modes[int(batch.look.blend)];
        if (texture) SDL_SetTextureBlendMode(texture, mode);
        else SDL_SetRenderDrawBlendMode(renderer, mode);
        SDL_RenderGeometry(renderer, texture, reinterpret_cast<const SDL_Vertex*>(batch.corners.data()), int(batch.corners.size()),
                           batch.triangles.data(), int(batch.triangles.size()));
    }
    SDL_RenderSetClipRect(renderer, nullptr);
}
