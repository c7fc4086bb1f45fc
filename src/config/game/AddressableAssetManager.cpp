#include "config/game/AddressableAssetManager.h"

#include "config/game/CD0_GConfig.h"
#include "engine/core/Format.h"
#include "engine/core/Service.h"
#include "foundation/tables/TextAsset.h"

static const AssetKey tables("Assets/Kitchen/CD/Assets/{0}.asset", "table");

AddressableAssetManager& AddressableAssetManager::Instance() { return Instances::Of<AddressableAssetManager>(); }

std::span<const std::string_view> AddressableAssetManager::Names() {
    static constexpr std::string_view names[] = {"CD0_GConfig",
                                                 "ShopDataConfig",
                                                 "PopupDataConfig",
                                                 "PopupWindows",
                                                 "CD19_Statistics",
                                                 "DailyAwardConfig",
                                                 "RewardAdsDataConfig",
                                                 "ZraProConfig",
                                                 "WinStreakConfig",
                                                 "YachtRewardConfig",
                                                 "WheelRewardConfig",
                                                 "PermanentPackConfig",
                                                 "AvatarConfig",
                                                 "MapWorldConfig",
                                                 "MapKitchenConfig",
                                                 "DailyTaskConfig",
                                                 "NoviceAwardConfig",
                                                 "NotificationConfig",
                                                 "GoldenTicketActivityConfig",
                                                 "GoldenTicketRewardConfig",
                                                 "GoldenTicketFinalRewardConfig",
                                                 "SeasonActivityRewardConfig",
                                                 "CDRank",
                                                 "CDRankC",
                                                 "EndlessPartyRewardConfig",
                                                 "RankingRewardConfig",
                                                 "DecorationConfig",
                                                 "CDFRewardConfig",
                                                 "TreasureHuntTypeConfig",
                                                 "TreasureHuntRewardConfig",
                                                 "DrinkMixerConfig"};
    return names;
}

Task<> AddressableAssetManager::LoadConfigs() {
    std::vector<Task<>> all; // side by side
    for (std::string_view name : Names()) all.push_back(LoadAssetConfig(*Format(tables, name)));
    for (auto& table : all) co_await table;
}

Task<> AddressableAssetManager::LoadTables() {
    co_await LoadConfigs();
    if (std::exchange(m_Indexed, true)) co_return;
    if (auto* parameters = GetAssets<CD0_GConfig>("CD0_GConfig")) CD0_GConfig_Helper::Instance().CacheGConfig(parameters->data);
}

bool AddressableAssetManager::TablesAreWhole() {
    auto* parameters = GetAssets<CD0_GConfig>("CD0_GConfig");
    return !m_Missing && parameters && !parameters->data.empty();
}

Task<> AddressableAssetManager::LoadAssetConfig(std::string key) {
    size_t begin = key.rfind('/') + 1;
    std::string name = key.substr(begin, key.rfind('.') - begin);
    if (m_CachedAssetsData.contains(name)) co_return;    // managers hold its rows
    Ref<TextAsset> text = co_await TextAsset::Load(key); // two callers wait for one load
    m_Missing |= !text;
    m_CachedAssetsData.try_emplace(name, Entry{text ? text->Text() : R"({"data": []})", nullptr, nullptr});
}
