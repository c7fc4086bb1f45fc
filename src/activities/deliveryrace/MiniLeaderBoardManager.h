#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "foundation/core/YmSingleton.h"

// The Delivery Race: three stages, each a board of its own that ends when somebody has enough wins. The last one repeats.
class MiniLeaderBoardManager final : public CompetitionManager, public YmSingleton<MiniLeaderBoardManager> {
public:
    static constexpr int LastPhase = 3;

    MiniLeaderBoardManager();

    int GetCurrentPhase() override;                                     // the stage, from 1
    bool IsOver() override { return KnowsTime() && !IsActAvailable(); } // a stage whose time is up can be tried again
    int GetCurrentRankId() override;
    void StartLocalRank() override;
    void ResetOldData(); // what an earlier generation has saved

    std::vector<YmLocRankDataAI> GetCurrentRankData(); // lane by lane, the player's first
    int GetCurrentRankTargetScore();
    int DaysSinceStart(); // of the period in which the stage began
    bool IsWon();         // and not paid yet
    bool IsLost() { return RedDotLatch::Ended(GetCurrentRankState()) && !IsWon(); }

    Reward GetCurrentPhaseRewardData();
    std::optional<Receipt> ClaimStage(); // pays a won one and moves on, as one step

private:
    Saved<int> m_Phase{&m_Record, Key("PHASE"), 1}, m_Id{&m_Record, Key("ID")};
    Saved<std::string> m_FirstDay{Key("OPEN_TIME")}; // no reset touches it,
    Saved<int> m_Generation{Key("RESET_FLAG")};      // nor this

    std::optional<DateTime> GetMiniLeaderBoardOpenTime(); // since 1970
};
