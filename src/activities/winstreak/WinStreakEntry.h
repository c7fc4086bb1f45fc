#pragma once
#include "activities/winstreak/WinStreakDataManager.h"
#include "economy/calendar/LateGifts.h"
#include "level/control/LevelActivities.h"

// A streak as an event: wins of the blue level count, and its loss or giving it up breaks the row. Each page registers one.
class WinStreakEntry : public LateGifts, public LevelActivities {
public:
    WinStreakDataManager m_Streak;
    std::optional<WinStreakDataManager::Standing> m_BeforeResult; // for its tag; none when the last level didn't count

    explicit WinStreakEntry(StreakType type) : m_Streak(type) {}

    Task<> Show() { return Open(*Row(), false); }
    Task<> ShowPopupFromLevel() { return ShowPage(*Row(), false, true); } // its Play leads back there

    std::vector<LevelAward> OnWin(const LevelStart& start) override;
    void OnLose(const LevelStart& start) override;
    void OnClearAllActData(const LevelStart& start) override;

private:
    virtual Task<> ShowPage(PopupDataConfig& row, bool automatic, bool fromLevel) = 0;

    bool Serves(std::string_view name) const override { return name == m_Streak.Kind().name; }
    Task<> Open(PopupDataConfig& row, bool automatic) override { return ShowPage(row, automatic, false); }
    void TurnRound(PopupDataConfig& row) override;
    void AfterRestart(PopupDataConfig&) override;
    void OnFinishExpired(PopupDataConfig&) override { m_Streak.NewRun(); }
    void Forget() override { m_BeforeResult.reset(), LateGifts::Forget(); }
    bool PopsUp(const PopupDataConfig& row) const override;
    IconDot RedDot(const PopupDataConfig&) const override { return {OwesGift()}; }
    bool AddScore(PopupDataConfig&, int wins) override;

    bool HasTag(Ym_ActFightDropEntryType popup, const LevelStart&) const override {
        return popup != Ym_ActFightDropEntryType::Win || m_BeforeResult;
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override;

    bool OwesGift() const { return m_Streak.HasGifts() && m_Streak.ExsitNotObtainedAward(); }
    void PayDueGifts() override;
    void Report(bool won) const;
};
