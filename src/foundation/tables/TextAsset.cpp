#include "foundation/tables/TextAsset.h"

#include "engine/core/Log.h"

Ref<TextAsset> TextAsset::Read(const std::string& key) {
    Ref<TextAsset> asset(new TextAsset);
    asset->m_Text = Assets::ReadText(key, key.ends_with(".asset") ? ".json" : ""); // data assets are JSON behind their key
    return asset;
}

Task<Ref<TextAsset>> TextAsset::Load(std::string key) {
    try {
        co_return co_await Assets::Load<TextAsset>(key);
    } catch (const std::exception& error) { Log::Error("{}: {}", key, error.what()); }
    co_return Ref<TextAsset>();
}
