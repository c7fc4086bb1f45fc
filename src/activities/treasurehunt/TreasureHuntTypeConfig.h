#pragma once
#include "activities/treasurehunt/HuntCard.h"
#include "foundation/tables/Table.h"

// How a run of one card goes.
struct TreasureHuntTypeConfig {
    int id = 0;
    HuntCard::Type CardType_enum{};
    int rounds = 0;
    std::string joker_probability; // "1_0.5,2_0.5": how many jokers, and how likely
    std::string continue_cost;     // "15_30": diamonds after the first joker, the second …
    void Describe(Fields& f);

    std::vector<std::pair<int, float>> JokerProbabilityDictionary;
    std::vector<int> ContinueCostDictionary;
    void Derive();
};
