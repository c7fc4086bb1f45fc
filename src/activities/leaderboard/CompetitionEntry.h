#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "economy/popups/PopupEntry.h"
#include "level/control/LevelActivities.h"

// The entry of a competition with a row of its own. It rests while the server's time is unknown, and after its end it keeps
// its icon and holds the next round back until what it owes is paid. An event adds its pages and what it does in a level.
class CompetitionEntry : public PopupEntry, public Competition, public LevelActivities {
public:
    virtual CompetitionManager& Manager() const = 0;
    virtual Task<> OpenPage(PopupDataConfig& row, bool automatic) = 0; // the one with the ranking, which settles

    bool Serves(std::string_view name) const override { return name == Manager().Kind.name; }
    void Forget() override { Manager().Forget(); }
    Round BeforeRestart(PopupDataConfig&) override;
    void AfterRestart(PopupDataConfig&) override;
    bool PopsUp(PopupDataConfig& row) override { return PopupEntry::PopsUp(row) && IsListed(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return OpenPage(row, automatic); }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override;

    // ---- its icon
    bool IsListed(PopupDataConfig&) override { return Manager().IsActAvailable() && !IsActivityInValid(); }
    bool KeepsIcon(PopupDataConfig&) override;
    IconDot RedDot(PopupDataConfig&) override { return {m_Latch.Update(GetCurrentRankState())}; }
    YmLocRankState GetCurrentRankState() override { return Manager().GetCurrentRankState(); }
    Standing GetStanding(PopupDataConfig&) override;
    bool IsActivityInValid() override { return Manager().IsActivityInValid(); }
    int TakeCollectCount() override;

protected:
    bool Runs() { return GetCurrentRankState() == YmLocRankState::正常; }
    bool MendBoard(); // one that was lost in mid-round begins anew; false when there is nothing to mend
};
