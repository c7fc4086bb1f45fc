#include "activities/leaderboard/CompetitionEntry.h"

// A board that still runs belongs to this round: only the row has lost its start.
PopupEntry::Round CompetitionEntry::NextRound(PopupDataConfig&) {
    return !Runs() && Manager().ExsitNotObtainedAward() ? Round::StaysClosed : Round::Restarts;
}

void CompetitionEntry::TurnRound(PopupDataConfig& row) {
    Manager().Advance();
    PopupEntry::TurnRound(row);
    Manager().MendBoard();
}

void CompetitionEntry::AfterRestart(PopupDataConfig&) {
    if (!Runs()) Manager().ResetData();
}

Task<> CompetitionEntry::Open(PopupDataConfig& row, bool automatic) {
    Manager().MendBoard();
    Seen();
    return OpenPage(row, automatic);
}

Task<> CompetitionEntry::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    CompetitionManager& manager = Manager();
    if (moment != MapMoment::Settlement || !row || !manager.KnowsTime() || (!manager.IsOver() && Runs())) co_return;
    if (ShowsEnd()) co_await CompetitionEntry::Open(*row, true);
    else if (!manager.Opened()) co_return;
    else if (!manager.MendBoard()) manager.ResetData();
    RebuildIcons();
}

// ---------------------------------------------------------------- its icon

bool CompetitionEntry::KeepsIcon(const PopupDataConfig&) const { return Manager().Opened() && Manager().IsOver() && ShowsEnd(); }

void CompetitionEntry::Seen() {
    m_Latch = {.ShowRedDot = false, ._previousRankState = GetCurrentRankState()};
    RefreshIcon();
}

Competition::Standing CompetitionEntry::GetStanding(const PopupDataConfig&) const {
    const bool over = Manager().IsOver();
    return {.opened = over || Manager().Opened(), .over = over, .rank = over ? 0 : Manager().GetCurrentUserRanking()};
}

int CompetitionEntry::TakeCollectCount(const PopupDataConfig&) {
    const int count = Manager().GetActivityCollectCount();
    if (count) Manager().SetActivityCollectCount(0);
    return count;
}
