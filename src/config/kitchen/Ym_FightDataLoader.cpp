/*
 * Keeps bundles of kitchen tables in a cache and loads each when it is first asked for. A request
 * finds or makes its entry, waits if a load is under way, and otherwise loads from the assets or
 * the host and stores the result. The cache owns the bundles and hands out plain pointers.
 */
#include "config/kitchen/Ym_FightDataLoader.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/files/Web.h"

static std::string RemoteKey(int world, int kitchen) { return fmt::format("remote_{}_{}", world, kitchen); }

Ym_FightDataLoader& Ym_FightDataLoader::Instance() { return Instances::Of<Ym_FightDataLoader>(); }

Task<Ym_FightConfig*> Ym_FightDataLoader::LoadKitchenData(int world, int kitchen, LevelType type) {
    const std::string path = GetDataPath(type);
    // A reference into a std::map stays valid while other requests add entries during the waits
    // below.
    Entry& entry = m_FightDataCache[LoadFromLocal ? fmt::format(fmt::runtime(path), world, kitchen) : RemoteKey(world, kitchen)];
    while (entry.loading) {
        // Copied, since the load empties entry.loading when it ends. The loop tests again because
        // that load may have failed and another waiter begun a new one.
        Completion<bool> loading = *entry.loading;
        co_await loading;
    }
    if (!entry.config) {
        Completion<bool> loaded;
        entry.loading = loaded;
        struct Done { // also when the load fails: the next request tries again
            Entry& entry;
            // loading is emptied before the signal, so a waiter that goes on at once doesn't find
            // the old load again.
            ~Done() { std::exchange(entry.loading, std::nullopt)->Set(true); }
        } done{entry};
        auto config = std::make_unique<Ym_FightConfig>();
        if (LoadFromLocal) co_await config->LoadKitchenData(world, kitchen, path, type);
        else config = co_await LoadKitchenDataFromServer(world, kitchen);
        entry.config = std::move(config);
    }
    co_return entry.config.get();
}

// The placeholders stay in the text for the caller to fill: world 1 and kitchen 2 give
// "Assets/Kitchen/KitchenFight_1_2/CD" in the default case.
std::string Ym_FightDataLoader::GetDataPath(LevelType type) {
    switch (type) {
    case LevelType::DiningCar: return "Assets/Kitchen/Act_DiningCar/fight/CD/{0}_{1}";
    case LevelType::Season: return "Assets/Kitchen/Act_Season/Fight/Fight_{0}_{1}/CD";
    case LevelType::EndlessChallenge: return "Assets/Kitchen/Act_EndlessChallenge/Fight/CD/{0}_{1}";
    default: return "Assets/Kitchen/KitchenFight_{0}_{1}/CD";
    }
}

std::string Ym_FightDataLoader::ParseKitchenAssetPath(int world, int kitchen) {
    // A season is recognised by its world number, which equals the value of LevelType::Season.
    if (world == int(LevelType::Season)) return fmt::format("Assets/Kitchen/Act_Season/Fight/Fight_{}_{}", world, kitchen);
    return fmt::format("Assets/Kitchen/KitchenFight_{}_{}", world, kitchen);
}

Task<std::unique_ptr<Ym_FightConfig>> Ym_FightDataLoader::LoadKitchenDataFromServer(int world, int kitchen) {
    auto config = std::make_unique<Ym_FightConfig>();
    config->WorldId = world;
    config->KitchenId = kitchen;
    const std::string host = Web::Host("resources");
    Log::Info("从服务器加载资源 {} ...", host);
    for (std::string_view file : {"CF1.json", "CF2_1.json", "CF2_2.json", "CF3.json", "CF4.json", "CF5.json", "CF6.json", "CF9.json"}) {
        const std::string url = fmt::format("{}/Zu/test/fight/cd/{}_{}/{}", host, world, kitchen, file);
        WebAnswer answer = co_await Web::Get(url, {{"Accept", "application/json"}});
        // Status 0 gives up the whole bundle, with the tables read so far; other failures cost
        // only the one table.
        if (answer.status == 0) {
            Log::Error("从服务器加载资源异常 {} ...{}", host, answer.error);
            co_return nullptr;
        }
        if (!answer) {
            Log::Error("从服务器加载资源失败 {} ...", url); // a kitchen without scripts has no CF9
            continue;
        }
        Log::Info("从服务器加载资源成功 {} ...", url);
        config->Take(file, answer.text, url);
    }
    config->CountDeviceUnlockData();
    co_return config;
}

void Ym_FightDataLoader::ClearKitchenDataCahce(int world, int kitchen) {
    // An entry that is still loading stays, because its coroutine holds a reference to it. Erasing
    // destroys the bundle, so pointers to it must be dropped before.
    auto found = m_FightDataCache.find(RemoteKey(world, kitchen));
    if (found != m_FightDataCache.end() && !found->second.loading) m_FightDataCache.erase(found);
}
