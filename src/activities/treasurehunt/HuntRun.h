#pragma once
#include "activities/treasurehunt/HuntDraw.h"
#include "activities/treasurehunt/HuntTheme.h"

// The run of one card in one hunt. It holds nothing itself: all lies in a save file of the hunts, and each move is saved as one step.
class HuntRun {
public:
    struct Pick {
        int round = 0;
        const TreasureHuntRewardConfig* prize = nullptr; // none: the joker
        int jokerBox = 0;                                // which is out of this round
        HuntPrizes others = {};                          // what the other boxes held
    };
    struct Payout {
        HuntPrizes prizes;
        Receipt receipt;
    };

    HuntRun(const HuntTheme& theme, const HuntCard& card) : m_Theme(&theme), m_Card(&card) {}
    static std::optional<HuntRun> Started(const HuntTheme& theme); // of the cheapest card that has one

    const HuntTheme& Theme() const { return *m_Theme; }

    // ---- where it stands
    bool IsTreasureHuntStarted() const;
    bool FitsTables() const; // they may have changed since its start
    int GetTotalRound() const;
    int GetUserCurrentRound() const; // one beyond the last, when that is won
    bool IsWon() const { return GetUserCurrentRound() > GetTotalRound(); }
    bool IsJokerRound(int round) const;
    int GetCurrentJokerIndex() const; // the box that held this round's joker; 0: none has yet
    bool WaitsAtJoker() const;
    int GetContinueCostDiamond() const;
    HuntPrizes GetRewardConfisOfRound(int round) const;
    HuntPrizes GetUserRewardList() const; // in the order in which they were won

    // ---- its moves. No result: nothing has changed.
    bool StartTreasureHunt(); // for a ticket
    std::optional<Pick> PickBox(int box);
    bool PayJoker();
    std::optional<Payout> PayOut(); // and it ends
    void ResetDataByType();         // it ends with nothing

    void Report(const char* action, int stage) const;

private:
    const HuntTheme* m_Theme;
    const HuntCard* m_Card;

    const TreasureHuntTypeConfig* Config() const;
    std::string Key(std::string_view name) const;
    std::vector<int> List(std::string_view name) const;
    void SetList(std::string_view name, const std::vector<int>& list);
    std::string GetJokerPositionString() const;
    int GetRewardIndexOfRound(int round) const;
    bool UserCostDiamondAfterJoker() const;

    // ---- what a move is made of
    void AddUserReward(const TreasureHuntRewardConfig& prize);
    void SetUserCurrentRound(int round);
    void IncreaseUserTouchJokerCount();
    void SetCurrentJokerIndex(int index);
    void SetUserCostDiamondAfterJoker(bool costed);
};
