#include "activities/lightningsprint/LightningSprintManager.h"

#include "economy/calendar/PopupDataConfig.h"

namespace {

constexpr CompetitionKind Sprint{.name = "LightningSprint",
                                 .board = 4001,
                                 .clock = CompetitionKind::Clock::FromItsStart,
                                 .keys = "KEY_LIGHTNING_SPRINT_",
                                 .activity = "lightning_dash",
                                 .source = ActivityRewardRow::Source::闪电冲刺获得,
                                 .rankStage = 1};
constexpr std::array LightningAfterFailures{10, 5, 1};

} // namespace

LightningSprintManager::LightningSprintManager() : CompetitionManager(Sprint) {}

std::optional<Receipt> LightningSprintManager::Join() {
    if (!IsActAvailable() || Opened()) return std::nullopt;
    return Booking::Give("lightning sprint", {.items = {{Reward::UnlimitedLives, Minutes}}}, [this] { StartLocalRank(); });
}

void LightningSprintManager::OnSettled() { Row()->SetActivityFinished(); }

void LightningSprintManager::IncreaseUserFailedCount() {
    if (Opened()) m_Failed += 1;
}

int LightningSprintManager::GetCurrentLevelLightningCount() const {
    return LightningAfterFailures[size_t(std::clamp(GetUserFailedCount(), 0, int(LightningAfterFailures.size()) - 1))];
}

bool LightningSprintManager::IncreaseUserLightning(int lightning) {
    return GetCurrentRankState() == YmLocRankState::正常 && AllOrNothing::Write([&] {
               AddScore(lightning);
               m_Failed.Reset();
           });
}
