#pragma once
#include "engine/pictures/PictureAtlas.h"
#include "engine/scene/Component.h"

// Pictures that a template brings along, found by name: its own first, then those of its atlases.
class Ym_SpriteAtlas : public Component {
    COMPONENT(Ym_SpriteAtlas)
public:
    std::vector<Ref<Picture>> m_Sprites;
    std::vector<Ref<PictureAtlas>> m_SpriteAtlas;

    Picture* GetSprite(std::string_view name) const;
    void Describe(Fields& f) override;
};
