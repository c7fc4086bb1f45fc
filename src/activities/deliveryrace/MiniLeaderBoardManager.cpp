#include "activities/deliveryrace/MiniLeaderBoardManager.h"

#include "activities/leaderboard/board/YmLocRank.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/rewards/RewardReport.h"
#include "economy/services/PassScore.h"
#include "economy/services/TreasureHunts.h"
#include "platform/clock/YmTimeSystem.h"

namespace {

constexpr CompetitionKind Delivery{.name = "MiniLeaderBoard",
                                   .board = 1000, // and the stage
                                   .clock = CompetitionKind::Clock::FromItsStart,
                                   .keys = "KEY_MINI_LEADER_BOARD_",
                                   .activity = "fast_food",
                                   .source = ActivityRewardRow::Source::急速外卖获得};
constexpr std::string_view DayPattern = "yyyyMMdd";
constexpr int DataResetFlag = 1; // saves of a lower generation begin anew

Reward RewardOf(int phase, bool hunt) {
    using enum Reward::Item;
    constexpr Reward::Item Minutes = Reward::UnlimitedLives;
    const struct {
        Reward normal, treasurehunt;
    } stages[MiniLeaderBoardManager::LastPhase] = {
        {{.diamonds = 5, .passScore = 10, .items = {{Minutes, 10}, {糖果, 1}}},
         {.diamonds = 0, .passScore = 10, .items = {{夺宝铜券, 1}, {Minutes, 10}, {糖果, 1}}}},
        {{.diamonds = 10, .passScore = 20, .items = {{Minutes, 20}, {小蛋糕, 1}}},
         {.diamonds = 5, .passScore = 20, .items = {{夺宝银券, 1}, {Minutes, 15}, {小蛋糕, 1}}}},
        {{.diamonds = 15, .passScore = 30, .items = {{Minutes, 30}, {立即烹饪, 1}}},
         {.diamonds = 15, .passScore = 30, .items = {{Minutes, 30}, {立即烹饪, 1}}}},
    };
    return hunt ? stages[phase - 1].treasurehunt : stages[phase - 1].normal;
}

} // namespace

MiniLeaderBoardManager::MiniLeaderBoardManager() : CompetitionManager(Delivery) {}

int MiniLeaderBoardManager::GetCurrentPhase() const { return std::clamp<int>(m_Phase, 1, LastPhase); }
int MiniLeaderBoardManager::GetCurrentRankId() const { return m_Id ? Kind.board + GetCurrentPhase() : 0; }

void MiniLeaderBoardManager::ResetOldData() {
    if ((Opened() || GetCurrentPhase() > 1) && m_Generation < DataResetFlag) ResetData();
}

void MiniLeaderBoardManager::StartLocalRank() {
    const bool started = AllOrNothing::Write([this] {
        m_Generation = DataResetFlag;
        m_FirstDay = Row()->GetCountDownStartDateTime().Text(DayPattern);
        m_Id = Kind.board + GetCurrentPhase();
        CompetitionManager::StartLocalRank();
    });
    if (started) Report("start", GetCurrentPhase());
}

// ---------------------------------------------------------------- a stage

std::vector<YmLocRankDataAI> MiniLeaderBoardManager::GetCurrentRankData() const {
    std::vector<YmLocRankDataAI> lanes = GetRankData();
    std::ranges::sort(lanes, std::greater(), [](const YmLocRankDataAI& entry) { return std::tuple(entry.IsPlayer, entry.Sort, entry.Id); });
    return lanes;
}

int MiniLeaderBoardManager::GetCurrentRankTargetScore() const {
    const CDRank* row = YmLocRank::Instance().Config(GetCurrentRankId());
    return row ? row->t : 0;
}

std::optional<DateTime> MiniLeaderBoardManager::GetMiniLeaderBoardOpenTime() const { return ReadDate(m_FirstDay, DayPattern); }

int MiniLeaderBoardManager::DaysSinceStart() const {
    const DateTime now = YmTimeSystem::GetCurrentDateTimeSince1970(true);
    return std::max(0, (now - GetMiniLeaderBoardOpenTime().value_or(now)).Days());
}

bool MiniLeaderBoardManager::IsWon() const {
    const YmLocRankState state = GetCurrentRankState();
    return state == YmLocRankState::玩家达成目标结束 ||
           (state == YmLocRankState::超时结束 && GetUserScore() >= GetCurrentRankTargetScore());
}

Reward MiniLeaderBoardManager::GetCurrentPhaseRewardData() const {
    Reward gift = RewardOf(GetCurrentPhase(), TreasureHunts::Runs());
    if (!PassScore::Runs()) gift.passScore = 0;
    return gift;
}

std::optional<Receipt> MiniLeaderBoardManager::ClaimStage() {
    const bool over = IsOver();
    if (!IsWon()) return std::nullopt;
    const int phase = GetCurrentPhase();
    auto receipt = Booking::Give(fmt::format("delivery stage {}", phase), GetCurrentPhaseRewardData(), [&] {
        ResetData();
        if (!over) m_Phase = std::min(phase + 1, LastPhase);
    });
    if (receipt) {
        ReportReward(Kind.source, receipt->given);
        Report("get_resource", phase);
    }
    return receipt;
}
