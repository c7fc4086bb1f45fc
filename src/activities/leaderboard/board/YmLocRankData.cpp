/*
 * Gives out places by score first and only then orders the list as asked, so a place means the
 * same in each order.
 */
#include "activities/leaderboard/board/YmLocRankData.h"

#include "engine/core/Random.h"

#include <algorithm>

void YmLocRankData::Sort(YmLocRankSort sortType) {
    using enum YmLocRankSort;
    auto highestFirst = [this](int YmLocRankDataAI::* value) {
        // Compares value and IsPlayer as a pair, greatest first, which puts the player ahead of a
        // rival with equal score.
        std::ranges::stable_sort(RankList, std::greater(), [=](const YmLocRankDataAI& one) { return std::pair(one.*value, one.IsPlayer); });
    };
    std::ranges::sort(RankList, {}, &YmLocRankDataAI::Id); // so that rivals with equal scores never change places
    highestFirst(&YmLocRankDataAI::Score);
    for (int place = 0; YmLocRankDataAI & one : RankList) one.Rank = ++place;

    if (sortType == 按照ID排序) std::ranges::sort(RankList, {}, &YmLocRankDataAI::Id);
    if (sortType == 乱序) Random::Shared().Shuffle(RankList);
    if (sortType == 按照初始随机排序) highestFirst(&YmLocRankDataAI::Sort);
    NeedUpdateSort = false;
    Updated = true;
}
