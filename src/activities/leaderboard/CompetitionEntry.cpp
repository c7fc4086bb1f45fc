#include "activities/leaderboard/CompetitionEntry.h"

#include "platform/clock/YmTimeSystem.h"

// A board that still runs belongs to this round: only the row has lost its start.
PopupEntry::Round CompetitionEntry::BeforeRestart(PopupDataConfig&) {
    if (Manager().Opened() && !YmTimeSystem::IsNetworkTimeValid()) return Round::StaysClosed;
    return !Runs() && Manager().ExsitNotObtainedAward() ? Round::StaysClosed : Round::Restarts;
}

void CompetitionEntry::AfterRestart(PopupDataConfig&) {
    if (!Runs()) Manager().ResetData();
}

bool CompetitionEntry::KeepsIcon(PopupDataConfig&) {
    return Manager().Opened() && Manager().IsOver() && !IsActivityInValid() && Manager().ExsitNotObtainedAward();
}

Task<> CompetitionEntry::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (moment != MapMoment::Settlement || !row || !YmTimeSystem::IsNetworkTimeValid()) co_return;
    if (!Manager().Opened() || (!Manager().IsOver() && Runs())) co_return;
    if (Manager().ExsitNotObtainedAward()) co_await OpenPage(*row, true);
    else if (!MendBoard()) Manager().ResetData();
    RebuildIcons();
}

bool CompetitionEntry::MendBoard() {
    CompetitionManager& manager = Manager();
    if (!manager.IsActAvailable() || !manager.Opened() || IsActivityInValid() || GetCurrentRankState() != YmLocRankState::无效)
        return false;
    manager.StartLocalRank();
    return true;
}

Competition::Standing CompetitionEntry::GetStanding(PopupDataConfig&) {
    MendBoard();
    const bool over = Manager().IsOver();
    return {.opened = over || Manager().Opened(), .over = over, .rank = over ? 0 : Manager().GetCurrentUserRanking()};
}

int CompetitionEntry::TakeCollectCount() {
    const int count = Manager().GetActivityCollectCount();
    if (count) Manager().SetActivityCollectCount(0);
    return count;
}
