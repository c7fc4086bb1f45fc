#include "activities/tennismatch/TennisMatchManager.h"

#include "economy/calendar/PopupDataConfig.h"

namespace {

constexpr int Multipliers[] = {1, 5, 10, 20, 100};
constexpr int FreeMinutes = 30;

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
        if (Row()) Row()->ClearDailyDisplayCount();
    });
}

std::optional<Receipt> TennisMatchManager::ClaimLives() {
    if (m_LivesTaken) return std::nullopt;
    return Booking::Give("tennis lives", {.items = {{Reward::UnlimitedLives, FreeMinutes}}}, [this] { m_LivesTaken = true; });
}

// ---------------------------------------------------------------- the multiplier

int TennisMatchManager::Multiplier(int saved) { return std::ranges::count(Multipliers, saved) ? saved : Multipliers[0]; }
void TennisMatchManager::ResetUserLevel() { m_Level = Multipliers[0]; }

void TennisMatchManager::IncreaseUserLevel() {
    const int* next = std::ranges::upper_bound(Multipliers, GetUserLevel());
    if (next != std::end(Multipliers)) m_Level = *next;
}
