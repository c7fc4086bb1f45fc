/*
 * Finds a picture by a linear search through two lists; the first match in list order wins, and no
 * match gives null.
 */
#include "ui/looks/Ym_SpriteAtlas.h"

#include "engine/scene/Fields.h"

void Ym_SpriteAtlas::Describe(Fields& f) {
    f("sprites", &m_Sprites);
    f("atlases", &m_SpriteAtlas);
}

Picture* Ym_SpriteAtlas::GetSprite(std::string_view name) const {
    // Slots may be empty.
    for (auto& sprite : m_Sprites)
        if (sprite && PictureAtlas::NameOf(*sprite) == name) return sprite.Get();
    for (auto& atlas : m_SpriteAtlas)
        if (Picture* found = atlas ? atlas->Get(name) : nullptr) return found;
    return nullptr;
}
