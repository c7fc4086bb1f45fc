#include "activities/leaderboard/RankingRewardConfig.h"

#include "engine/core/Log.h"
#include "engine/scene/Fields.h"

#include <sstream>

void RankingRewardConfig::Describe(Fields& f) {
    ActivityRewardRow::Describe(f);
    f("rankID", &rankID), f("rankName", &rankName), f("rankScope", &rankScope), f("target", &target), f("RewardType", &RewardType_enum);
}

void RankingRewardConfig::Derive() {
    std::vector<int> places;
    std::istringstream list(rankScope);
    for (std::string place; std::getline(list, place, '_');) places.push_back(ReadNumber(place).value_or(0));
    if (places.size() > 2) Log::Error("排名区间数据配置错误: id is {}", id);
    if (places.empty()) return;
    RankHigh = places[0];
    RankLow = places[places.size() > 1];
}
