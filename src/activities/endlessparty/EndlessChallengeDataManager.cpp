#include "activities/endlessparty/EndlessChallengeDataManager.h"

#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"
#include "economy/calendar/PopupManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

constexpr std::string_view PassCount = "KEY_ENDLESS_CHALLENGE_PASS_LEVEL_COUNT",
                           DailyCount = "KEY_ENDLESS_CHALLENGE_DAILY_PASS_LEVEL_COUNT",
                           DayStamp = "KEY_ENDLESS_CHALLENGE_DAILY_REWARD_REST_TIME", CardShown = "KEY_ENDLESS_CHALLENGE_POPUP_DISPLAYED",
                           EndShown = "KEY_ENDLESS_CHALLENGE_FINISHED_DISPLAYED",
                           NewSegment = "KEY_ENDLESS_CHALLENGE_NEED_RELOAD_ANIMATION";
constexpr std::string_view EndlessChallengeRewardDataObtainPrefix = "EndlessChallengeRewardDataObtainPrefix_";
constexpr std::string_view DayPattern = "yyyyMMdd";
constexpr std::array wiped = {PassCount, DailyCount, DayStamp, CardShown, EndShown};

std::string ClaimKey(int levelCount) { return fmt::format("{}{}", EndlessChallengeRewardDataObtainPrefix, levelCount); }

} // namespace

bool EndlessChallengeRewardData::isAwardAvailable() const { return MainSave().ReadInt(DailyCount) >= levelCount; }
bool EndlessChallengeRewardData::IsAwardObtained() const { return MainSave().ReadBool(ClaimKey(levelCount)); }
void EndlessChallengeRewardData::SetAwardObtained(bool obtained) const { MainSave().WriteBool(ClaimKey(levelCount), obtained); }

PopupDataConfig* EndlessChallengeDataManager::Row() {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(RowName);
    return row && row->TakesPart() ? row : nullptr;
}

bool EndlessChallengeDataManager::IsActAvailable() const { return Row() && Row()->IsAvailable(); }

void EndlessChallengeDataManager::Wipe(PopupDataConfig& row) {
    const bool used = std::ranges::any_of(wiped, [](auto key) { return MainSave().HasKey(key); });
    if (!used && !row.IsActivityFinished() && !row.GetCountDownStartTime()) return;
    AllOrNothing::Write([&] {
        row.ResetActivityFinishStatus();
        row.ClearCountDownStartTime();
        ResetAllData();
    });
}

void EndlessChallengeDataManager::ResetAllData() {
    ResetDailyRewardData();
    ResetPassLevelCount();
    for (std::string_view key : {DayStamp, CardShown, EndShown}) MainSave().Delete(key);
    Ym_FightManager_EndlessChallenge::Instance().ChangeRandomKitchen();
}

// ---------------------------------------------------------------- wins

int EndlessChallengeDataManager::GetCurrentPassLevelCount() const { return MainSave().ReadInt(PassCount); }
void EndlessChallengeDataManager::ResetPassLevelCount() { MainSave().Delete(PassCount); }
bool EndlessChallengeDataManager::NeedReloadAnimation() const { return MainSave().ReadBool(NewSegment); }
void EndlessChallengeDataManager::SetNeedReloadAnimation(bool needAnimation) { MainSave().WriteBool(NewSegment, needAnimation); }

void EndlessChallengeDataManager::IncreaseCurrentPassLevelCount(int lvCount) {
    CatchUpWithTheDay();
    const int total = GetCurrentPassLevelCount() + lvCount;
    if (total >= SegmentLevels && total % SegmentLevels == 0) SetNeedReloadAnimation(true);
    MainSave().WriteInt(PassCount, total);
    MainSave().WriteInt(DailyCount, GetCurrentDailyPassLevelCount() + lvCount);
}

// ---------------------------------------------------------------- today

std::vector<EndlessChallengeRewardData> EndlessChallengeDataManager::GetRewardDatas() const {
    return {{10, {.diamonds = 2}}, {20, {.diamonds = 3}}, {30, {.diamonds = 5}}};
}

int EndlessChallengeDataManager::GetCurrentDailyPassLevelCount() const { return MainSave().ReadInt(DailyCount); }
void EndlessChallengeDataManager::ResetDailyPassLevelCount() { MainSave().Delete(DailyCount); }

bool EndlessChallengeDataManager::IsNewDay() const {
    const auto day = DateTime::Parse(MainSave().ReadString(DayStamp), DayPattern); // since 1970
    return !day || !YmTimeSystem::WasToday(day->ticks / TimeSpan::TicksASecond);
}

void EndlessChallengeDataManager::UpdateDailyRewardResetTime() {
    MainSave().WriteString(DayStamp, YmTimeSystem::GetCurrentDayStartDateTimeSince1970().Text(DayPattern));
}

std::int64_t EndlessChallengeDataManager::GetDailyLeftCountDownTime() const {
    return IsNewDay() ? 0 : YmTimeSystem::GetTomorrowTimeStamp() - YmTimeSystem::GetTimeStamp();
}

void EndlessChallengeDataManager::CatchUpWithTheDay() {
    if (IsNewDay() && YmTimeSystem::IsSettled()) ResetDailyRewardData();
}

void EndlessChallengeDataManager::ResetDailyRewardData() {
    AllOrNothing::Write([this] {
        UpdateDailyRewardResetTime();
        for (const auto& gift : GetRewardDatas()) gift.SetAwardObtained(false);
        ResetDailyPassLevelCount();
    });
}

// ---------------------------------------------------------------- its popups

bool EndlessChallengeDataManager::EndlessChallengePopupDisplayed() const { return MainSave().ReadBool(CardShown); }
void EndlessChallengeDataManager::SetEndlessChallengePopupDisplayed(bool displayed) { MainSave().WriteBool(CardShown, displayed); }
bool EndlessChallengeDataManager::IsFinishedPopupDisplayed() const { return MainSave().ReadBool(EndShown); }
void EndlessChallengeDataManager::SetFinishedPopupDisplayed(bool displayed) { MainSave().WriteBool(EndShown, displayed); }
bool EndlessChallengeDataManager::OwesFinishedPopup() const { return Row() && !IsFinishedPopupDisplayed() && Row()->IsActivityFinished(); }

void EndlessChallengeDataManager::MarkEnded() {
    AllOrNothing::Write([this] {
        if (Row()) Row()->SetActivityFinished();
        SetFinishedPopupDisplayed(true);
    });
}
