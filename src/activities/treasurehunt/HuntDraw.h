#pragma once
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "activities/treasurehunt/TreasureHuntTypeConfig.h"

#include <optional>

// All that chance decides in a hunt. Rounds count from 1.
struct HuntDraw {
    static constexpr int Boxes = 4, GoldenEvery = 5, FewestRounds = 4;

    static bool IsSpecialRound(int round) { return round % GoldenEvery == 0; }
    static int Weight(float probability) { return int(probability * 100 + 0.5f); }

    static std::optional<int> JokerCount(const TreasureHuntTypeConfig& card);
    // Ascending. One lies in the last three rounds whatever the count, and fewer come when no place is left. Empty: too many.
    static std::vector<int> PlaceJokers(int rounds, int jokerCount);
    static bool IsValidJokerPosition(std::vector<int> placed, int candidate);
    // The reward index of each round: the four before a golden round are shuffled.
    static std::vector<int> RewardOrder(int rounds);
    static const TreasureHuntRewardConfig* RandomUserReward(const HuntPrizes& candidates); // none when all weigh nothing
};
