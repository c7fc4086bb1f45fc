/*
 * Loads the config tables by name, one after another, and caches the text of each under its bare
 * file name.
 */
#include "config/AddressableAssetManager.h"

#include "engine/Log.h"
#include "engine/Service.h"
#include "foundation/TextAsset.h"

AddressableAssetManager& AddressableAssetManager::Instance() { return Instances::Of<AddressableAssetManager>(); }

std::span<const std::string_view> AddressableAssetManager::Names() {
    // Static, because the span handed out only points at the array.
    static constexpr std::string_view names[] = {
        "CD0_GConfig", "ShopDataConfig", "PopupDataConfig", "CD19_Statistics", "DailyAwardConfig", "RewardAdsDataConfig", "ZraProConfig",
        "WinStreakConfig", "YachtRewardConfig", "WheelRewardConfig", "PermanentPackConfig", "AvatarConfig", "MapWorldConfig",
        "MapKitchenConfig", "DailyTaskConfig", "NoviceAwardConfig", "NotificationConfig", "GoldenTicketActivityConfig",
        "GoldenTicketRewardConfig", "GoldenTicketFinalRewardConfig", "SeasonActivityRewardConfig", "CDRank", "CDRankC",
        "EndlessPartyRewardConfig", "RankingRewardConfig", "DecorationConfig", "CDFRewardConfig", "TreasureHuntTypeConfig",
        "TreasureHuntRewardConfig", "DrinkMixerConfig"};
    return names;
}

Task<> AddressableAssetManager::LoadConfigs() {
    for (std::string_view name : Names()) co_await LoadAssetConfig(fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name));
}

Task<> AddressableAssetManager::LoadAssetConfig(std::string key) {
    // "Assets/Kitchen/CD/Assets/CDRank.asset" gives "CDRank": from behind the last slash up to the
    // last dot. A key without a slash starts at 0, as npos + 1 wraps round.
    size_t begin = key.rfind('/') + 1;
    std::string name = key.substr(begin, key.rfind('.') - begin);
    Ref<TextAsset> text = co_await TextAsset::Load(key);
    // A file that can't be loaded counts as a table without rows. Loading a key again replaces its
    // whole entry.
    m_CachedAssetsData[name] = {text ? text->Text() : R"({"data": []})", nullptr, nullptr};
}
