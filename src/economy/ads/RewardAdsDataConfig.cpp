#include "economy/ads/RewardAdsDataConfig.h"

#include "economy/calendar/PopupEntry.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SavedStamp.h"

void RewardAdsDataConfig::Describe(Fields& f) {
    f("id", &id), f("maxDisplayCountPerDay", &maxDisplayCountPerDay), f("maxDisplayCountPerDay_Paid", &maxDisplayCountPerDay_Paid);
    f("duration", &duration), f("PositionType", &PositionType_enum), f("f", &f_enum);
    f("p1a", &p1a), f("p1b", &p1b), f("p2a", &p2a), f("p2b", &p2b), f("p3a", &p3a), f("p3b", &p3b), f("p4a", &p4a), f("p4b", &p4b);
    f("g", &g_enum), f("g1", &g1), f("g2", &g2), f("g3", &g3), f("g4", &g4), f("g5", &g5);
}

bool RewardAdsDataConfig::IsAvailable() const {
    int most = GetMaxDisplayCountPerDay();
    return (most < 1 || GetCurrentDayDisplayCount() < most) && GetLeftCoolingTime() == 0 && IsReached();
}

bool RewardAdsDataConfig::IsReached() const {
    using enum Enum_RewardAdsDataConfig_f;
    int level = f_enum == 首次出现在1_8_1关结算页 ? 8 : f_enum == 完成1_5_1关 ? 5 : 0;
    return !level || GUserMapData::Instance().GetLevelStarNum(1, 1, level) > 0;
}

int RewardAdsDataConfig::GetMaxDisplayCountPerDay() const {
    bool hasPaid = StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) > 0;
    return hasPaid ? maxDisplayCountPerDay_Paid : maxDisplayCountPerDay;
}

void RewardAdsDataConfig::UpdateDisplayCountAndTimestamp() const {
    AllOrNothing::Write([&] {
        MainSave().WriteInt(CountKey(), GetCurrentDayDisplayCount() + 1);
        SavedStamp(StampKey()).Set();
    });
    PopupEntry::RebuildIcons();
}

bool RewardAdsDataConfig::WasWatchedToday() const { return YmTimeSystem::WasToday(MainSave().ReadLong(StampKey())); }
int RewardAdsDataConfig::GetCurrentDayDisplayCount() const { return WasWatchedToday() ? MainSave().ReadInt(CountKey()) : 0; }
std::int64_t RewardAdsDataConfig::GetLatestWatchTime() const { return WasWatchedToday() ? MainSave().ReadLong(StampKey()) : 0; }

std::int64_t RewardAdsDataConfig::GetLeftCoolingTime() const {
    const SavedStamp watched(StampKey());
    const std::int64_t rest = duration * YmTimeSystem::SecondsPerMinute;
    return WasWatchedToday() && watched.IsWithin(rest) ? rest - watched.Age() : 0;
}
