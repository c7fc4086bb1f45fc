#include "activities/dailybonus/DailyBonusSave.h"

#include "activities/frame/rewards/RewardRow.h"
#include "config/game/AddressableAssetManager.h"
#include "config/rewards/DailyAwardConfig.h"
#include "economy/popups/PopupDataConfig.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/GUserData.h"

static constexpr std::string_view KEY_DAILY_AWARD_DAY = "KEY_DAILY_AWARD", KEY_LAST_GET_AWARD_TIMESTAMP = "KEY_LAST_GET_AWARD_TIMESTAMP";

static YmKVDataBase& Save() { return *GUserData::Instance().GetDataBase(); }

int DailyBonusSave::CurrentDay() { return std::clamp(Save().ReadInt(KEY_DAILY_AWARD_DAY, 1), 1, Days); }
std::int64_t DailyBonusSave::GetLastGetAwardTimestamp() { return Save().ReadLong(KEY_LAST_GET_AWARD_TIMESTAMP); }

bool DailyBonusSave::IsDue() {
    return YmTimeSystem::IsNetworkTimeValid() &&
           Stamps::DayNumber(GetLastGetAwardTimestamp()) < Stamps::DayNumber(YmTimeSystem::GetTimeStamp());
}

Reward DailyBonusSave::GiftOf(int day) {
    if (auto* table = AddressableAssetManager::Instance().GetAssets<DailyAwardConfig>("DailyAwardConfig"))
        for (const DailyAwardConfig& row : table->data)
            if (row.dayIndex == day) return {.diamonds = row.diamond, .items = row.PropsDictionary};
    return {};
}

std::optional<Receipt> DailyBonusSave::Collect(PopupDataConfig* row) {
    if (!IsDue()) return std::nullopt;
    const int day = CurrentDay();
    auto receipt = Booking::Give("daily gift", GiftOf(day), [&] {
        Save().WriteInt(KEY_DAILY_AWARD_DAY, day % Days + 1);
        Save().WriteLong(KEY_LAST_GET_AWARD_TIMESTAMP, YmTimeSystem::GetTimeStamp());
        if (row) row->UpdateCountDownStartTime();
    });
    if (!receipt) return std::nullopt;

    Reward counted = receipt->given; // time is no resource
    std::erase_if(counted.items, [](auto& item) { return item.first == Reward::UnlimitedLives; });
    if (!counted.Empty()) RewardRow::Report(RewardRow::Source::签到获得, counted);
    return receipt;
}
