#include "activities/treasurehunt/TreasureHuntTypeConfig.h"

#include "engine/core/Log.h"
#include "foundation/core/YmStringExtensions.h"

#include <sstream>

void TreasureHuntTypeConfig::Describe(Fields& f) {
    f("id", &id), f("CardType", &CardType_enum), f("rounds", &rounds);
    f("joker_probability", &joker_probability), f("continue_cost", &continue_cost);
}

void TreasureHuntTypeConfig::Derive() {
    ContinueCostDictionary = SplitToIntList(continue_cost, '_');
    JokerProbabilityDictionary.clear();
    for (const std::string& entry : ReadNames(joker_probability)) {
        std::istringstream parts(entry);
        int count = 0;
        char between = 0;
        float probability = 0;
        if (!(parts >> count >> between >> probability) || between != '_' || !parts.eof()) return Log::Error("数据配置错误:id is {}", id);
        JokerProbabilityDictionary.emplace_back(count, probability);
    }
}
