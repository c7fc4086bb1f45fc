#include "activities/tennismatch/TennisMatchManager.h"

#include "economy/calendar/PopupDataConfig.h"
#include "foundation/saves/YmKVDataBase.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

constexpr int Multipliers[] = {1, 5, 10, 20, 100};
constexpr int FreeMinutes = 30;
constexpr auto KEY_TENNIS_STARTED = "KEY_TENNIS_STARTED", KEY_TENNIS_REWARD_OBTAINED = "KEY_TENNIS_REWARD_OBTAINED";
constexpr auto KEY_TENNIS_LEVEL = "KEY_TENNIS_LEVEL", KEY_TENNIS_COLLECT_COUNT = "KEY_TENNIS_COLLECT_COUNT";
constexpr auto KEY_TENNIS_LAST_LEVEL_MAIN = "KEY_TENNIS_LAST_LEVEL_MAIN", KEY_TENNIS_LAST_LEVEL_FLOAT = "KEY_TENNIS_LAST_LEVEL_FLOAT";

} // namespace

TennisMatchManager::TennisMatchManager()
    : CompetitionManager({.name = "TennisMatch",
                          .board = 6001,
                          .clock = CompetitionKind::Clock::OfItsRow,
                          .keys = "KEY_TENNIS_",
                          .soundKey = "KEY_TENNIS_SOUND_PLAYED",
                          .activity = "tennis_battle",
                          .source = ActivityRewardRow::Source::网球大作战活动获得,
                          .rankAction = "get_rank_resource"}) {}

bool TennisMatchManager::IsUserStartTennisMatch() { return MainSave().ReadBool(KEY_TENNIS_STARTED); }
void TennisMatchManager::SetUserStartTennisMatch(bool start) { MainSave().WriteBool(KEY_TENNIS_STARTED, start); }

void TennisMatchManager::IncreaseUserScore(int score) {
    AllOrNothing::Write([&] {
        if (GetCurrentRankState() == YmLocRankState::无效) {
            Row()->ClearDailyDisplayCount();
            StartLocalRank();
        }
        const int balls = score ? score : GetUserLevel();
        AddScore(balls);
        if (balls >= 1) IncreaseUserLevel();
    });
}

void TennisMatchManager::ResetData() {
    AllOrNothing::Write([this] {
        CompetitionManager::ResetData();
        for (auto key :
             {KEY_TENNIS_STARTED, KEY_TENNIS_REWARD_OBTAINED, KEY_TENNIS_LEVEL, KEY_TENNIS_LAST_LEVEL_MAIN, KEY_TENNIS_LAST_LEVEL_FLOAT})
            MainSave().Delete(key);
        if (Row()) Row()->ClearDailyDisplayCount();
    });
}

bool TennisMatchManager::TennisMatchRewardObtained() { return MainSave().ReadBool(KEY_TENNIS_REWARD_OBTAINED); }
void TennisMatchManager::SetTennisMatchRewardObtained(bool obtained) { MainSave().WriteBool(KEY_TENNIS_REWARD_OBTAINED, obtained); }

std::optional<Receipt> TennisMatchManager::ClaimLives() {
    if (TennisMatchRewardObtained()) return std::nullopt;
    return Booking::Give("tennis lives", {.items = {{Reward::UnlimitedLives, FreeMinutes}}},
                         [this] { SetTennisMatchRewardObtained(true); });
}

// ---------------------------------------------------------------- the multiplier

int TennisMatchManager::ReadLevel(std::string_view key) {
    const int level = MainSave().ReadInt(key);
    return std::ranges::count(Multipliers, level) ? level : Multipliers[0];
}

int TennisMatchManager::GetUserLevel() { return ReadLevel(KEY_TENNIS_LEVEL); }
void TennisMatchManager::ResetUserLevel() { MainSave().WriteInt(KEY_TENNIS_LEVEL, Multipliers[0]); }

void TennisMatchManager::IncreaseUserLevel() {
    const int* next = std::ranges::upper_bound(Multipliers, GetUserLevel());
    if (next != std::end(Multipliers)) MainSave().WriteInt(KEY_TENNIS_LEVEL, *next);
}

int TennisMatchManager::GetLastMainPageUserLevel() { return ReadLevel(KEY_TENNIS_LAST_LEVEL_MAIN); }
void TennisMatchManager::UpdateLastMainPageUserLevel(int level) { MainSave().WriteInt(KEY_TENNIS_LAST_LEVEL_MAIN, level); }
int TennisMatchManager::GetLastFloatUserLevel() { return ReadLevel(KEY_TENNIS_LAST_LEVEL_FLOAT); }
void TennisMatchManager::UpdateLastFloatUserLevel(int level) { MainSave().WriteInt(KEY_TENNIS_LAST_LEVEL_FLOAT, level); }
int TennisMatchManager::GetActivityCollectCount() { return MainSave().ReadInt(KEY_TENNIS_COLLECT_COUNT); }
void TennisMatchManager::SetActivityCollectCount(int count) { MainSave().WriteInt(KEY_TENNIS_COLLECT_COUNT, count); }
