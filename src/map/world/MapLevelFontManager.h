#pragma once
#include "engine/draw/Material.h"
#include "engine/text/Font.h"
#include "foundation/core/YmSingleton.h"

#include <map>

// The font of level numbers and its colours, for the world map and the maps of events.
class MapLevelFontManager final : public SingleTon<MapLevelFontManager> {
public:
    Ref<Font> FontAsset;

    Task<> CacheFontMaterial();                            // keeps all or nothing, so that the next call tries again
    Material* GetFontMaterial(std::string_view key) const; // blue, pink, yellow, gray, green; none until they are cached

private:
    std::map<std::string, Ref<Material>, std::less<>> _cacheFontMaterialDictionary;
};
