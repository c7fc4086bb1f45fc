#pragma once
#include "activities/frame/rewards/ActivityRewardRow.h"

#define RANKING_REWARD_TYPES(X) X(排名奖励, 1001) /* for a final place */ X(阶段奖励, 1002) /* for a score on the way */
NAMED_ENUM(Enum_RankingRewardConfig_RewardType, RANKING_REWARD_TYPES)

// A gift of a competition.
struct RankingRewardConfig : ActivityRewardRow {
    static constexpr auto RankingRewardObtainPrefix = "RankingRewardObtainPrefix_";

    int rankID = 0;        // its board
    std::string rankName;  // and its popup row
    std::string rankScope; // its places: "1", "4_10"
    int target = 0;        // or its score
    Enum_RankingRewardConfig_RewardType RewardType_enum{};

    int RankHigh = 0, RankLow = 0; // rankScope: the best and the worst

    RankingRewardConfig() : ActivityRewardRow(RankingRewardObtainPrefix) {}
    void Describe(Fields& f);
    void Derive();

    bool Holds(int place) const { return place > 0 && RankHigh <= place && place <= RankLow; }
    bool IsRewardAvailable(int score) const { return score >= target; }
};
