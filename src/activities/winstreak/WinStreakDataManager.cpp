#include "activities/winstreak/WinStreakDataManager.h"

#include "config/game/TableRows.h"
#include "economy/calendar/PopupDataConfig.h"
#include "userdata/analytics/SGameLevelStats.h"

namespace {
using Streak = WinStreakDataManager;

constexpr std::string_view ReachedPrefix = "WinStreakAwardReached_"; // with a row's id: a streak that has broken since got there

std::string ReachedKey(const WinStreakConfig& row) { return fmt::format("{}{}", ReachedPrefix, row.id); }
SGameLevelStats& Stats() { return SGameLevelStats::Instance(); }

template <class Test>
Streak::Row First(const Streak::Rows& rows, Test test) {
    auto found = std::ranges::find_if(rows, test);
    return found == rows.end() ? nullptr : *found;
}
} // namespace

// ---------------------------------------------------------------- rows

Streak::Rows WinStreakDataManager::GetActivityData() const {
    Rows rows = TableRowsWhere<WinStreakConfig>("WinStreakConfig", [this](auto& row) { return Is(row.ActivityType_enum); });
    std::ranges::stable_sort(rows, {}, [](Row row) { return std::pair(row->phase, row->level); });
    return rows;
}

Streak::Rows WinStreakDataManager::GetPhaseActivityData(int phase) const {
    Rows rows = GetActivityData();
    std::erase_if(rows, [wanted = phase ? std::max(1, phase) : GetCurrentActivityPhase()](Row row) { return row->phase != wanted; });
    return rows;
}

int WinStreakDataManager::GetTotalWinCountBeforePhase(int phase) const {
    int wins = 0;
    for (Row row : GetActivityData())
        if (row->phase < phase) wins = Is(StreakType::叠蛋糕) ? std::max(wins, row->level) : wins + row->level;
    return wins;
}

// ---------------------------------------------------------------- how far it is

int WinStreakDataManager::GetCurrentActivityPhase() const {
    Rows rows = GetActivityData();
    return std::clamp(Stats().Get(m_Kind.phase), 1, rows.empty() ? 1 : std::max(1, rows.back()->phase));
}

int WinStreakDataManager::Wins() const { return std::max(0, Stats().Get(m_Kind.wins)); }

int WinStreakDataManager::WinsOfPhase(int phase) const {
    return phase > 0 && phase < GetCurrentActivityPhase() ? GetTotalWinCountBeforePhase(phase + 1) : Wins();
}

int WinStreakDataManager::GetCurrentActivityLevelOfPhase(int phase) const {
    return int(std::ranges::count_if(GetPhaseActivityData(phase), [wins = WinsOfPhase(phase)](Row row) { return row->level <= wins; }));
}

int WinStreakDataManager::GetCurrentActivityLevel(int phase) const {
    const int before = (phase ? phase : GetCurrentActivityPhase()) - 1;
    return GetCurrentActivityLevelOfPhase(phase) + (before > 0 ? int(GetPhaseActivityData(before).size()) : 0);
}

// ---------------------------------------------------------------- results

void WinStreakDataManager::CountWin() {
    Stats().Set(m_Kind.wins, Wins() + 1);
    if (Is(StreakType::冰激凌挑战)) procressIceCreamRewards();
    else CheckWinPhase();
}

// The last row of a phase leads to the next one. In the last phase the cake counts on, and the festival stays.
void WinStreakDataManager::CheckWinPhase() {
    const Standing now = Now();
    const Rows rows = GetPhaseActivityData();
    if (rows.empty() || now.wins < rows.back()->level) return;
    if (Row next = First(GetActivityData(), [&](Row row) { return row->phase > now.phase; })) SetStanding({next->phase, 0});
    else if (Is(StreakType::音乐节)) SetStanding({now.phase, rows.back()->level});
}

void WinStreakDataManager::Break() {
    for (Row row : GetPhaseActivityData())
        if (HasGifts() && isAwardAvailable(*row) && !row->IsAwardObtained()) MainSave().WriteBool(ReachedKey(*row), true);
    Stats().Delete(m_Kind.wins);
}

void WinStreakDataManager::SetStanding(Standing standing) {
    Stats().Set(m_Kind.phase, standing.phase);
    Stats().Set(m_Kind.wins, standing.wins);
}

// ---------------------------------------------------------------- gifts

bool WinStreakDataManager::isAwardAvailable(const WinStreakConfig& row) const {
    return row.phase < GetCurrentActivityPhase() || Wins() >= row.level || MainSave().ReadBool(ReachedKey(row));
}

Streak::Row WinStreakDataManager::Due() const {
    return First(GetActivityData(), [this](Row row) { return isAwardAvailable(*row) && !row->IsAwardObtained(); });
}

Streak::Row WinStreakDataManager::GetAvailableAward() const {
    return First(GetActivityData(), [](Row row) { return !row->IsAwardObtained(); });
}

int WinStreakDataManager::GetRewardUnObtainedLowestPhase() const {
    Row next = GetAvailableAward();
    return next ? std::max(1, next->phase) : 1;
}

bool WinStreakDataManager::IsLastGift(const WinStreakConfig& row) const {
    return !First(GetActivityData(), [&](Row other) { return other != &row && !other->IsAwardObtained(); });
}

std::optional<Receipt> WinStreakDataManager::Claim(const WinStreakConfig& row, PopupDataConfig& event) {
    if (!isAwardAvailable(row)) return std::nullopt;
    return row.Claim(m_Kind.source, [&] {
        if (!IsAllAwardObtained()) return;
        event.SetActivityFinished();
        NewRun();
    });
}

Streak::Row WinStreakDataManager::GetCurrentIceCreamRewards() const {
    const int reached = GetCurrentActivityLevelOfPhase();
    return reached > 0 ? GetPhaseActivityData()[reached - 1] : nullptr;
}

// Each win pays the row that it has reached, so each after the last row pays that again.
void WinStreakDataManager::procressIceCreamRewards() {
    if (Row row = GetCurrentIceCreamRewards()) processReward(*row);
}

std::optional<Receipt> WinStreakDataManager::processReward(const WinStreakConfig& row, const Booking::Marks& marks) {
    return Booking::Give("win streak", row.Gift(), marks);
}

// ---------------------------------------------------------------- resets

void WinStreakDataManager::NewRun() {
    SetStanding({});
    m_Introduced.Reset();
    ResetAwardStatus();
}
void WinStreakDataManager::ResetAwardStatus() {
    for (Row row : GetActivityData()) {
        MainSave().Delete(ReachedKey(*row));
        row->ResetAwardStatus();
    }
    Stats().DeleteAll(m_Kind.entriesByStage);
    m_Shown.Reset();
    if (Is(StreakType::音乐节)) m_Dark.Reset();
}
void WinStreakDataManager::ResetPhaseData() {
    if (!Is(StreakType::音乐节)) return Break();
    int kept = 0;
    for (Row row : GetPhaseActivityData()) {
        row->ResetAwardStatus();
        if (row->level < Wins()) kept = row->level;
    }
    Stats().Set(m_Kind.wins, kept);
}
