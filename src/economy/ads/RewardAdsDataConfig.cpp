#include "economy/ads/RewardAdsDataConfig.h"

#include "economy/calendar/PopupEntry.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

void RewardAdsDataConfig::Describe(Fields& f) {
    f("id", &id), f("maxDisplayCountPerDay", &maxDisplayCountPerDay), f("maxDisplayCountPerDay_Paid", &maxDisplayCountPerDay_Paid);
    f("duration", &duration), f("PositionType", &PositionType_enum), f("f", &f_enum);
    f("p1a", &p1a), f("p1b", &p1b), f("p2a", &p2a), f("p2b", &p2b), f("p3a", &p3a), f("p3b", &p3b), f("p4a", &p4a), f("p4b", &p4b);
    f("g", &g_enum), f("g1", &g1), f("g2", &g2), f("g3", &g3), f("g4", &g4), f("g5", &g5);
}

bool RewardAdsDataConfig::IsAvailable() const {
    ForgetEarlierDays();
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
    ForgetEarlierDays(); // midnight may have passed while it played
    Store(GetCurrentDayDisplayCount() + 1, YmTimeSystem::GetTimeStamp());
    PopupEntry::RebuildIcons();
}

int RewardAdsDataConfig::GetCurrentDayDisplayCount() const { return MainSave().ReadInt(CountKey()); }
std::int64_t RewardAdsDataConfig::GetLatestWatchTime() const { return MainSave().ReadLong(StampKey()); }

std::int64_t RewardAdsDataConfig::GetLeftCoolingTime() const {
    std::int64_t since = std::max<std::int64_t>(0, YmTimeSystem::GetTimeStamp() - GetLatestWatchTime());
    return std::max<std::int64_t>(0, duration * YmTimeSystem::SecondsPerMinute - since);
}

void RewardAdsDataConfig::ForgetEarlierDays() const {
    std::int64_t last = GetLatestWatchTime();
    if ((last || GetCurrentDayDisplayCount()) && Stamps::DayNumber(last) < Stamps::DayNumber(YmTimeSystem::GetTimeStamp())) Store(0, 0);
}

void RewardAdsDataConfig::Store(int count, std::int64_t stamp) const {
    AllOrNothing::Write([&] {
        MainSave().WriteInt(CountKey(), count);
        MainSave().WriteLong(StampKey(), stamp);
    });
}
