#pragma once
#include "engine/core/Log.h"
#include "engine/files/Asset.h"
#include "engine/scene/Template.h"

#include <functional>
#include <vector>

// The game's front to the assets. A load that fails gives none, without a log: callers test the result.
class YmAsyncLoader {
public:
    template <class T>
    static Task<Ref<T>> LoadAssetAsync(std::string key) {
        try {
            co_return co_await Assets::Load<T>(std::move(key));
        } catch (const std::exception&) { co_return nullptr; }
    }

    template <class T>
    static Task<std::vector<Ref<T>>> LoadAssetListAsync(std::vector<std::string> keys) { // one after another
        std::vector<Ref<T>> assets;
        for (std::string& key : keys) assets.push_back(co_await LoadAssetAsync<T>(std::move(key)));
        co_return assets;
    }

    static bool IsAddressableResourceExists(std::string_view key) { return Assets::Exists(key); }
};
