#pragma once
#include "activities/frame/EventEntryPopup.h"
#include "activities/leaderboard/CompetitionEntry.h"

// A short competition that the player joins by Go. Blue levels count, its tag hangs beside them, and its end is always shown,
// also to whoever has won nothing.
class RaceEntry : public CompetitionEntry {
public:
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override;
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override;

protected:
    virtual EventEntryPopup::Invitation Invitation(PopupDataConfig& row) = 0;
    virtual Ym_ActFightConfirmCheck AtStake() const = 0;

    bool Counts(const LevelStart& start) const;
    bool ShowsEnd() const override { return Manager().Opened() && GetCurrentRankState() != YmLocRankState::无效; }
};
