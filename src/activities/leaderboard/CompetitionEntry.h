#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "economy/calendar/PopupEntry.h"
#include "level/control/LevelActivities.h"

// The entry of a competition with a row of its own. It rests while the server's time is unknown, and after its end it keeps
// its icon and holds the next round back until what it owes is paid. An event adds its pages and what it does in a level.
class CompetitionEntry : public PopupEntry, public Competition, public LevelActivities {
public:
    virtual CompetitionManager& Manager() const = 0;
    virtual Task<> OpenPage(PopupDataConfig& row, bool automatic) = 0; // the one with the ranking, which settles

    bool Serves(std::string_view name) const override { return name == Manager().Kind.name; }
    void Forget() override { Manager().Forget(); }
    Round BeforeRestart(PopupDataConfig& row) final { return Manager().KnowsTime() ? NextRound(row) : Round::StaysClosed; }
    void TurnRound(PopupDataConfig& row) override;
    void AfterRestart(PopupDataConfig&) override;
    bool PopsUp(const PopupDataConfig& row) const override { return PopupEntry::PopsUp(row) && IsListed(row); }
    Task<> Open(PopupDataConfig& row, bool automatic) override;
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override;

    // ---- its icon
    bool IsListed(const PopupDataConfig&) const override { return Manager().IsActAvailable(); }
    bool KeepsIcon(const PopupDataConfig&) const override;
    IconDot RedDot(const PopupDataConfig&) const override { return {m_Latch.Update(GetCurrentRankState())}; }
    YmLocRankState GetCurrentRankState() const override { return Manager().GetCurrentRankState(); }
    Standing GetStanding(const PopupDataConfig&) const override;
    int TakeCollectCount(const PopupDataConfig&) override;

protected:
    virtual Round NextRound(PopupDataConfig& row);                              // its time has come
    virtual bool ShowsEnd() const { return Manager().ExsitNotObtainedAward(); } // else it is reset without a word
    bool Runs() const { return GetCurrentRankState() == YmLocRankState::正常; }
    void Seen(); // its red dot goes
};
