#pragma once
#include "engine/core/Log.h"
#include "engine/scene/Template.h"

class Image;

// The front to the assets for dialogs and pages: a load that fails is logged, and gives none.
class YmGameResManager {
public:
    static Task<Ref<Template>> LoadPrefab(std::string asset) { return LoadAssetAsync<Template>(std::move(asset)); }

    template <class T>
    static Task<Ref<T>> LoadAssetAsync(std::string key) {
        if (key.empty()) {
            Log::Error("YmGameResManager LoadAssetAsync key is null!");
            co_return nullptr;
        }
        try {
            co_return co_await Assets::Load<T>(key);
        } catch (const std::exception& error) {
            Log::Error("YmGameResManager.LoadAssetAsync({}) Exception:{}", key, error.what());
            co_return nullptr;
        }
    }

    // The image gets the picture once it is loaded, or none when it can't be. A late one never replaces a newer one.
    static void SetSprite(Image& image, std::string asset);

    // Warms the asset up for its later use.
    template <class T>
    static void LoadAssetBackgroundAsync(std::string key) {
        LoadAssetAsync<T>(std::move(key)).Forget();
    }

    static bool IsAddressableResourceExists(std::string_view key) {
        if (key.empty()) Log::Error("YmGameResManager IsAddressableResourceExists key is null!");
        return Assets::Exists(key);
    }
};
