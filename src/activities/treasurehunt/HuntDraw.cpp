#include "activities/treasurehunt/HuntDraw.h"

#include "engine/core/Log.h"
#include "foundation/core/WeightedRandom.h"

#include <numeric>

std::optional<int> HuntDraw::JokerCount(const TreasureHuntTypeConfig& card) {
    std::vector<WeightedRandom::RandomItem<int>> counts;
    for (auto [count, probability] : card.JokerProbabilityDictionary) counts.push_back({count, Weight(probability)});
    const int* drawn = WeightedRandom::GetRandomObject(counts);
    return drawn ? std::optional(*drawn) : std::nullopt;
}

std::vector<int> HuntDraw::PlaceJokers(int rounds, int jokerCount) {
    if (jokerCount >= rounds - 1 || rounds < FewestRounds) {
        Log::Error("Joker count is too large");
        return std::vector<int>();
    }
    std::vector<int> placed{Random::Shared().Range(rounds - 2, rounds + 1)}, candidates;
    for (int round = 2; round <= rounds; ++round)
        if (round != placed[0]) candidates.push_back(round);
    Random::Shared().Shuffle(candidates);
    for (int candidate : candidates)
        if (int(placed.size()) < jokerCount && IsValidJokerPosition(placed, candidate)) placed.push_back(candidate);
    std::ranges::sort(placed);
    return placed;
}

// One at most up to the first golden round, and never three in a row.
bool HuntDraw::IsValidJokerPosition(std::vector<int> placed, int candidate) {
    auto early = [](int round) { return round <= GoldenEvery; };
    if (early(candidate) && std::ranges::any_of(placed, early)) return false;
    placed.push_back(candidate);
    std::ranges::sort(placed);
    for (size_t i = 2; i < placed.size(); ++i)
        if (placed[i] == placed[i - 2] + 2) return false;
    return true;
}

std::vector<int> HuntDraw::RewardOrder(int rounds) {
    std::vector<int> order(rounds);
    std::iota(order.begin(), order.end(), 1);
    for (int first = 0; first + GoldenEvery <= rounds; first += GoldenEvery) {
        std::span plain(order.data() + first, GoldenEvery - 1);
        Random::Shared().Shuffle(plain);
    }
    return order;
}

const TreasureHuntRewardConfig* HuntDraw::RandomUserReward(const HuntPrizes& candidates) {
    std::vector<WeightedRandom::RandomItem<const TreasureHuntRewardConfig*>> weighed;
    for (auto* row : candidates) weighed.push_back({row, Weight(row->probability)});
    auto* drawn = WeightedRandom::GetRandomObject(weighed);
    return drawn ? *drawn : nullptr;
}
