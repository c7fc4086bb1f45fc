#include "activities/dailygift/DailyBonusSave.h"

#include "config/game/TableRows.h"
#include "config/rewards/DailyAwardConfig.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/rewards/RewardReport.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"

static constexpr std::string_view KEY_DAILY_AWARD_DAY = "KEY_DAILY_AWARD", KEY_LAST_GET_AWARD_TIMESTAMP = "KEY_LAST_GET_AWARD_TIMESTAMP";

static auto DailyAwardConfigs() { return TableRows<DailyAwardConfig>("DailyAwardConfig"); }

int DailyBonusSave::CurrentDay() { return std::clamp(MainSave().ReadInt(KEY_DAILY_AWARD_DAY, 1), 1, Days); }
std::int64_t DailyBonusSave::GetLastGetAwardTimestamp() { return MainSave().ReadLong(KEY_LAST_GET_AWARD_TIMESTAMP); }

bool DailyBonusSave::IsDue() { return YmTimeSystem::IsNetworkTimeValid() && !YmTimeSystem::WasToday(GetLastGetAwardTimestamp()); }

Reward DailyBonusSave::GiftOf(int day) {
    for (const DailyAwardConfig& row : DailyAwardConfigs())
        if (row.dayIndex == day) return {.diamonds = row.diamond, .items = row.PropsDictionary};
    return {};
}

std::optional<Receipt> DailyBonusSave::Collect(PopupDataConfig* row) {
    if (!IsDue()) return std::nullopt;
    const int day = CurrentDay();
    auto receipt = Booking::Give("daily gift", GiftOf(day), [&] {
        MainSave().WriteInt(KEY_DAILY_AWARD_DAY, day % Days + 1);
        MainSave().WriteLong(KEY_LAST_GET_AWARD_TIMESTAMP, YmTimeSystem::GetTimeStamp());
        if (row) row->UpdateCountDownStartTime();
    });
    if (!receipt) return std::nullopt;

    Reward counted = receipt->given; // time is no resource
    std::erase_if(counted.items, [](auto& item) { return item.first == Reward::UnlimitedLives; });
    if (!counted.Empty()) ReportReward(Enum_ZraProConfig_ResSourceGet::签到获得, counted);
    return receipt;
}
