#include "config/Ym_FightDataLoader.h"

#include "engine/Service.h"

Ym_FightDataLoader& Ym_FightDataLoader::Instance() { return Instances::Of<Ym_FightDataLoader>(); }

Task<Ym_FightConfig*> Ym_FightDataLoader::LoadKitchenData(int world, int kitchen, LevelType type) {
    const std::string path = GetDataPath(type);
    Entry& entry = m_FightDataCache[fmt::format(fmt::runtime(path), world, kitchen)];
    while (entry.loading) {
        Completion<bool> loading = *entry.loading;
        co_await loading;
    }
    if (!entry.config) {
        Completion<bool> loaded;
        entry.loading = loaded;
        struct Done { // also when the load fails: the next request tries again
            Entry& entry;
            ~Done() { std::exchange(entry.loading, std::nullopt)->Set(true); }
        } done{entry};
        auto config = std::make_unique<Ym_FightConfig>();
        co_await config->LoadKitchenData(world, kitchen, path, type);
        entry.config = std::move(config);
    }
    co_return entry.config.get();
}

std::string Ym_FightDataLoader::GetDataPath(LevelType type) {
    switch (type) {
        case LevelType::DiningCar: return "Assets/Kitchen/Act_DiningCar/fight/CD/{0}_{1}";
        case LevelType::Season: return "Assets/Kitchen/Act_Season/Fight/Fight_{0}_{1}/CD";
        case LevelType::EndlessChallenge: return "Assets/Kitchen/Act_EndlessChallenge/Fight/CD/{0}_{1}";
        default: return "Assets/Kitchen/KitchenFight_{0}_{1}/CD";
    }
}

std::string Ym_FightDataLoader::ParseKitchenAssetPath(int world, int kitchen) {
    if (world == int(LevelType::Season)) return fmt::format("Assets/Kitchen/Act_Season/Fight/Fight_{}_{}", world, kitchen);
    return fmt::format("Assets/Kitchen/KitchenFight_{}_{}", world, kitchen);
}
