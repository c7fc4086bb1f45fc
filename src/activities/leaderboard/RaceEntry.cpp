#include "activities/leaderboard/RaceEntry.h"

#include "economy/popups/UserGameCountManager.h"
#include "level/control/LevelStart.h"
#include "platform/clock/YmTimeSystem.h"

Task<> RaceEntry::Open(PopupDataConfig& row, bool automatic) {
    if (IsActivityInValid()) co_return RebuildIcons();
    MendBoard();
    Seen();
    if (Manager().Opened()) co_await OpenPage(row, automatic);
    else if (Manager().IsActAvailable()) co_await EventEntryPopup::Show(row, automatic, Invitation(row));
}

// It waits for a level played since the game's start; until then its icon tells of the end.
Task<> RaceEntry::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (moment != MapMoment::Settlement || !row || !YmTimeSystem::IsNetworkTimeValid()) co_return;
    if (UserGameCountManager::Instance().GetUserEnterFightCount(row->availableLevel) < 1) co_return;
    if (!Manager().IsOver() && Runs()) co_return;
    if (GetCurrentRankState() != YmLocRankState::无效) {
        Seen();
        co_await OpenPage(*row, true);
    } else if (Manager().Opened()) {
        if (!MendBoard()) Manager().ResetData();
        RebuildIcons();
    }
}

std::vector<Ym_ActFightConfirmCheck> RaceEntry::ConfirmChecks(const LevelStart& start) {
    if (!Counts(start)) return {};
    return {AtStake()};
}

bool RaceEntry::Counts(const LevelStart& start) { return start.params.isBlueLevel && Manager().IsActAvailable() && Manager().Opened(); }

void RaceEntry::Seen() {
    m_Latch = {.ShowRedDot = false, ._previousRankState = GetCurrentRankState()};
    RefreshIcon();
}
