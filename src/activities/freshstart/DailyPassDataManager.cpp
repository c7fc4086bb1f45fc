#include "activities/freshstart/DailyPassDataManager.h"

#include "economy/calendar/PopupManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"

using Manager = DailyPassDataManager;

static constexpr std::string_view EnabledKey = "KEY_ACTIVITY_ENABLED", ProgressKey = "Key_DailyPass_Last_Progress";
static constexpr int TooLateKitchen = 10003; // who is there before it was first offered is no newcomer

static std::string CountKey(int day) { return fmt::format("KEY_PASS_LEVLE_COUNT_PREFIX{}", day); }
static std::string ObtainedKey(int day) { return fmt::format("KEY_AWARD_OBTAINED_PREFIX{}", day); }

PopupDataConfig* Manager::Row() { return PopupManager::Instance().GetPopupDataConfigByResourceName("DailyPass"); }

Reward Manager::GiftOf(int day) {
    static const Reward Gifts[MaxAwardCount] = {
        {.items = {{Reward::UnlimitedLives, 30}}},
        {.diamonds = 10, .items = {{Reward::Item::超级炊具无限, 600}}},
        {.diamonds = 20, .items = {{Reward::Item::自动上菜无限, 600}}},
    };
    return Gifts[std::clamp(day, 1, MaxAwardCount) - 1];
}

std::int64_t Manager::SecondsLeftOf(int day) { return (Row() ? Row()->GetLeftCountDownTime() : -1) - (MaxAwardCount - day) * Stamps::Day; }

int Manager::CurrentAwardDay() {
    for (int day = 1; day < MaxAwardCount; ++day)
        if (SecondsLeftOf(day) > 0) return day;
    return SecondsLeftOf(MaxAwardCount) < 0 ? MaxAwardCount + 1 : MaxAwardCount;
}

void Manager::WelcomeNewcomer() {
    if (!MainSave().ReadBool(EnabledKey) && GUserData::Instance().GetConfigValueIntP1(GUserData::Key::S_当前主线餐厅) < TooLateKitchen)
        MainSave().WriteBool(EnabledKey, true);
}

bool Manager::IsActivityValid() const {
    return CurrentAwardDay() <= MaxAwardCount && MainSave().ReadBool(EnabledKey) && Row()->IsAvailable();
}

int Manager::CurrentPassCount(int day) const { return MainSave().ReadInt(CountKey(day)); }

void Manager::IncreasePassCount(int count) {
    if (!Row() || !IsActivityValid()) return;
    MainSave().WriteInt(CountKey(CurrentAwardDay()), std::min(DailyTargetCount, CurrentPassCount() + count));
}

bool Manager::IsAwardObtained(int day) const { return MainSave().ReadBool(ObtainedKey(day)); }

void Manager::SetAwardObtained(int day) {
    MainSave().WriteBool(ObtainedKey(day), true);
    if (day >= MaxAwardCount) Row()->SetActivityFinished();
}

float Manager::LastProgress() const { return MainSave().ReadFloat(ProgressKey); }
void Manager::SetLastProgress(float percent) { MainSave().WriteFloat(ProgressKey, percent); }
