#include "map/world/MapLevelFontManager.h"

#include "engine/core/Format.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/YmAsyncLoader.h"

static const AssetKey materials("Assets/Font/map_level_font_{0}.mat", "blue,pink,yellow,gray,green");
static const AssetKey font("Assets/Font/font_ui.asset");

Task<> MapLevelFontManager::CacheFontMaterial() {
    if (!_cacheFontMaterialDictionary.empty()) co_return;
    decltype(_cacheFontMaterialDictionary) loaded;
    for (const std::string& colour : ReadNames(materials.Fills()))
        loaded[colour] = co_await YmAsyncLoader::LoadAssetAsync<Material>(*Format(materials, colour));
    Ref<Font> numbers = co_await YmAsyncLoader::LoadAssetAsync<Font>(font);
    if (!numbers || std::ranges::any_of(loaded, [](auto& entry) { return !entry.second; })) {
        Log::Error("the font of the level numbers, or one of its colours, can't be loaded");
        co_return;
    }
    FontAsset = numbers;
    _cacheFontMaterialDictionary = std::move(loaded);
}

Material* MapLevelFontManager::GetFontMaterial(std::string_view key) const {
    auto found = _cacheFontMaterialDictionary.find(key);
    return found != _cacheFontMaterialDictionary.end() ? found->second.Get() : nullptr;
}
