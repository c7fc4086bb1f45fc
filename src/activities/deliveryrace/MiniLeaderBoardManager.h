#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"

// The Delivery Race: three stages, each a board of its own that ends when somebody has enough wins. The last one repeats.
class MiniLeaderBoardManager final : public CompetitionManager, public YmSingleton<MiniLeaderBoardManager> {
public:
    static constexpr int LastPhase = 3;

    MiniLeaderBoardManager();

    int GetCurrentPhase() const override;                  // the stage, from 1
    bool IsOver() const override { return IsRoundOver(); } // a stage whose time is up can be tried again
    int GetCurrentRankId() const override;
    void StartLocalRank() override;
    void ResetOldData(); // what an earlier generation has saved

    std::vector<YmLocRankDataAI> GetCurrentRankData() const; // lane by lane, the player's first
    int GetCurrentRankTargetScore() const;
    int DaysSinceStart() const; // of the period in which the stage began
    bool IsWon() const;         // and not paid yet
    bool IsLost() const { return RedDotLatch::Ended(GetCurrentRankState()) && !IsWon(); }

    Reward GetCurrentPhaseRewardData() const;
    std::optional<Receipt> ClaimStage(); // pays a won one and moves on, as one step

private:
    Saved<int> m_Phase{&m_Record, Key("PHASE"), 1}, m_Id{&m_Record, Key("ID")};
    Saved<std::string> m_FirstDay{Key("OPEN_TIME")}; // no reset touches it,
    Saved<int> m_Generation{Key("RESET_FLAG")};      // nor this

    std::optional<DateTime> GetMiniLeaderBoardOpenTime() const; // since 1970
};
