#pragma once
#include "engine/core/Log.h"
#include "ui/looks/Ym_SpriteAtlas.h"

// The pictures of a popup. One that is missing is worth a warning.
class Ym_PopSprites final : public Ym_SpriteAtlas {
    COMPONENT(Ym_PopSprites)
public:
    Picture* GetSpriteByName(std::string_view name) const {
        Picture* sprite = GetSprite(name);
        if (!sprite) Log::Warning("Ym_PopSprites.GetSpriteByName: {} not found", name);
        return sprite;
    }
};
