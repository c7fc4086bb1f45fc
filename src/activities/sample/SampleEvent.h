#pragma once
#include "economy/calendar/PopupEntry.h"
#include "economy/icons/Competition.h"
#include "level/control/LevelActivities.h"

// An event to copy from, which no player meets: at the picnic each win picks berries, and a full basket brings a gift.
// In flag levels, quickly served customers leave some more.
class SampleEvent final : public PopupEntry, public LevelActivities, public Competition {
    int m_JustPicked = 0; // not shown on the map yet

    bool Serves(std::string_view name) const override { return name == "Sample"; }
    Task<> Open(PopupDataConfig& row, bool automatic) override;

    // ---- its rounds
    Round BeforeRestart(PopupDataConfig&) override;
    void AfterRestart(PopupDataConfig&) override { NewRound(); }
    void OnFinished(PopupDataConfig&) override;
    void OnFinishExpired(PopupDataConfig&) override { NewRound(); }
    void Forget() override { m_JustPicked = 0; }
    void NewRound();
    void Pick(int berries);

    // ---- on the map
    bool HeedsDailyLimit(const PopupDataConfig&) const override;
    bool PopsUp(const PopupDataConfig& row) const override;
    bool KeepsIcon(const PopupDataConfig&) const override;
    IconDot RedDot(const PopupDataConfig&) override;
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override;
    int MapReturnOrder() const override { return 100; }
    bool LeadsToPlay(const PopupDataConfig&) const override;

    // ---- in a level
    void CheckAct(LevelStart& start) override;
    std::vector<LevelAward> OnWin(const LevelStart&) override;
    std::string SidePanel(const LevelStart&) override;
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) override;
    bool AddScore(PopupDataConfig&, int berries) override {
        Pick(berries);
        return true;
    }

    // ---- as a race against two rivals, who have 6 and 18 berries
    YmLocRankState GetCurrentRankState() const override;
    Standing GetStanding(const PopupDataConfig& row) override;
    int TakeCollectCount() override { return std::exchange(m_JustPicked, 0); }
};
