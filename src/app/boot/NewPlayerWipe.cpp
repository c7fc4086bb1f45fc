#include "app/boot/NewPlayerWipe.h"

#include "app/boot/OldSave.h"
#include "economy/giftcodes/YmCDKeyManager.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/saves/YmGameUserData.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/cloud/PaidOrder.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/player/MainSave.h"

namespace {
constexpr int MostWinsOfANewPlayer = 5; // the main save counts them too: the map's may be lost

bool CameFurther() {
    if (StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::累计通关主线关卡数) > MostWinsOfANewPlayer) return true;
    auto& map = GUserMapData::Instance();
    MapPlace latest = MapPlace::Latest().value_or(MapPlace());
    return map.HasStarBeyondFirstLevel() || std::tuple(latest.world, latest.kitchen, latest.level) > std::tuple(1, 1, 2);
}

bool PurchasedOrRedeemed() {
    auto& save = GUserData::Instance();
    return StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) > 0 ||
           save.GetLastPurchaseDateTime().ticks > 0 || save.IsInterstitialRemoved() || YmCDKeyManager::AnyRedeemed() ||
           !MainSave().ReadAllData(PaidOrder::Owed).empty(); // the next map delivers them
}
} // namespace

void WipeSaveOfNewPlayer() {
    if (CameFurther() || GUserFightData::Instance().HasAnyUpgrade() || PurchasedOrRedeemed() || OldSave::WasRewarded() ||
        SaveFileState::AnyIncomplete())
        return;

    const auto before = YmKVDataBase::FromBytes(MainSave().GetBytes());
    YmGameUserData::ClearCurrentDataFile();
    for (const std::string& setting : {fmt::format("k.{}", int(GUserData::Key::S_当前语言)), std::string("music_enable"),
                                       std::string("sound_enable"), std::string("sound_value")})
        if (before->HasKey(setting)) MainSave().WriteRecord(setting, *before, setting);
    MainSave().WriteBool("BegunAnew", true); // an empty one would pass for lost
}
