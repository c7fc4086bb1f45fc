#include "activities/leaderboard/RaceEntry.h"

#include "economy/calendar/UserGameCountManager.h"
#include "level/control/LevelStart.h"

Task<> RaceEntry::Open(PopupDataConfig& row, bool automatic) {
    if (Manager().Opened()) {
        co_await CompetitionEntry::Open(row, automatic);
    } else if (Manager().IsActAvailable()) {
        Seen();
        co_await EventEntryPopup::Show(row, automatic, Invitation(row));
    }
}

// It waits for a level played since the game's start; until then its icon tells of the end.
Task<> RaceEntry::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (row && UserGameCountManager::Instance().GetUserEnterFightCount(row->availableLevel) > 0)
        co_await CompetitionEntry::OnMapReturn(moment, row);
}

std::vector<Ym_ActFightConfirmCheck> RaceEntry::ConfirmChecks(const LevelStart& start) const {
    if (!Counts(start) || !Runs()) return {};
    return {AtStake()};
}

bool RaceEntry::Counts(const LevelStart& start) const {
    return start.params.isBlueLevel && Manager().IsActAvailable() && Manager().Opened();
}
