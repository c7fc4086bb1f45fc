#include "engine/pictures/Picture.h"

#include "engine/files/Baked.h"
#include "engine/pictures/Texture.h"

Ref<Picture> Picture::Read(const std::string& key) {
    const BakedPicture* baked = Baked::FindPicture(key);
    if (!baked) throw std::runtime_error("no such picture was baked");
    Ref<Picture> picture(new Picture);
    picture->m_Baked = baked;
    picture->m_Size = {baked->width, baked->height};
    picture->m_Slices = baked->slices;
    picture->m_Bleed = baked->bleed;
    return picture;
}

Task<> Picture::Prepare() {
    m_Piece = Find(m_Baked->piece);
    m_Small = Find(m_Baked->small);
    co_return;
}

// Where its design area lies on the page; its shadow is around that.
Picture::Piece Picture::Find(const BakedPiece& baked) const {
    if (baked.page < 0) return {};
    Ref<Texture> texture = Texture::Page(baked.page);
    glm::vec2 page = texture->Size(), start(baked.x, baked.y), size(baked.width, baked.height);
    auto& [left, top, right, bottom] = m_Bleed;
    glm::vec2 scale = size / (m_Size + glm::vec2(left + right, top + bottom));
    return {texture, {(start + glm::vec2(left, top) * scale) / page, (start + size - glm::vec2(right, bottom) * scale) / page}, scale.x};
}

Ref<Picture> Picture::Make(Pixels pixels, glm::vec2 size) {
    Ref<Picture> picture(new Picture);
    picture->m_Size = size == glm::vec2(0) ? glm::vec2(pixels.size) : size;
    picture->m_Piece = {Texture::Make(std::move(pixels)), {{0, 0}, {1, 1}}, 1};
    return picture;
}

void Picture::SetPixels(Pixels pixels) { m_Piece.texture->SetPixels(std::move(pixels)); }
void Picture::SetPart(const Pixels& part, glm::ivec2 corner) { m_Piece.texture->SetPart(part, corner); }

const Picture::Piece& Picture::For(float pixels) const { return m_Small.texture && pixels <= m_Small.scale * 1.1f ? m_Small : m_Piece; }

Picture::Picture() = default;
Picture::~Picture() = default;
