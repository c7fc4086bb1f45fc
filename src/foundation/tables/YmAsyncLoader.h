#pragma once
#include "engine/core/Log.h"
#include "engine/files/Asset.h"
#include "engine/scene/Template.h"

#include <functional>
#include <vector>

template <class T>
struct YmLoaderResultData {
    std::string Key;
    Ref<T> Result; // none when the load failed
};
template <class T>
struct YmLoaderResult {
    bool Success = true;
    std::optional<YmLoaderResultData<T>> ResultData;
};
template <class T>
struct YmLoaderResultList {
    bool Success = true;
    std::vector<YmLoaderResultData<T>> Result;
};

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
    static Task<YmLoaderResult<T>> LoadAssetAsyncTask(std::string res) {
        Ref<T> asset = co_await LoadAssetAsync<T>(res);
        co_return YmLoaderResult<T>{true, YmLoaderResultData<T>{std::move(res), std::move(asset)}};
    }

    template <class T>
    static void LoadAssetAsyncCB(std::string res, std::function<void(const YmLoaderResult<T>&)> completed) {
        if (res.empty()) return completed({true, YmLoaderResultData<T>{}});
        Go([res = std::move(res), completed = std::move(completed)]() -> Task<> {
            completed(co_await LoadAssetAsyncTask<T>(res));
        }).Forget();
    }

    // One after another; an entry for each key, in their order.
    template <class T>
    static Task<std::vector<YmLoaderResultData<T>>> LoadAssetListAsync(
        std::vector<std::string> resList, std::function<void(int index, int count, const std::string& key, Ref<T> asset)> progress = {}) {
        std::vector<YmLoaderResultData<T>> list;
        for (int i = 0; i < int(resList.size()); ++i) {
            Ref<T> asset = co_await LoadAssetAsync<T>(resList[i]);
            list.push_back({resList[i], asset});
            try {
                if (progress) progress(i, int(resList.size()), resList[i], asset);
            } catch (const std::exception& error) { Log::Error("LoadAssetListAsync Key Not Found:{}, {}", resList[i], error.what()); }
        }
        co_return list;
    }

    // `exloadAction` decides when the list is handed over: it gets the step that does so.
    template <class T>
    static void LoadAssetListAsyncCB(std::vector<std::string> reslist, std::function<void(const YmLoaderResultList<T>&)> completed,
                                     std::function<void(int index, int count)> progress = {},
                                     std::function<void(std::function<void()>)> exloadAction = {}) {
        Go([=]() -> Task<> {
            YmLoaderResultList<T> list;
            for (int i = 0; i < int(reslist.size()); ++i) {
                list.Result.push_back({reslist[i], co_await LoadAssetAsync<T>(reslist[i])});
                if (progress) progress(i, int(reslist.size()));
            }
            if (exloadAction) exloadAction([=] { completed(list); });
            else completed(list);
        }).Forget();
    }

    // The template itself, or none.
    static void LoadComponent(std::string key, std::function<void(Ref<Template>)> completed) {
        LoadAssetAsyncCB<Template>(std::move(key), [=](const auto& loaded) { completed(loaded.ResultData->Result); });
    }
    // A copy of the template below `parent`, or at the root, with a component T; none without the template.
    template <class T>
    static void LoadComponent(std::string key, Node* parent, std::function<void(T*)> completed = {}) {
        LoadAssetAsyncCB<Template>(std::move(key), [parent = Ref<Node>(parent), completed](const auto& loaded) {
            const Ref<Template>& prefab = loaded.ResultData->Result;
            T* component = prefab ? prefab->Instantiate(parent.Get())->template GetOrAdd<T>() : nullptr;
            if (completed) completed(component);
        });
    }

    static bool IsAddressableResourceExists(std::string_view key) { return Assets::Exists(key); }
};
