/*
 * Draws indices by weight. GetRandomWeightedIndex subtracts the saved counts from the weights,
 * draws from what remains and saves the new count; once nothing remains, the counts return to 0.
 */
#include "foundation/core/WeightedRandom.h"

#include "engine/core/Log.h"
#include "foundation/saves/YmKVDataBase.h"

#include <numeric>

int WeightedRandom::Draw(const std::vector<int>& weights) {
    int drawn = Random::Shared().Range(0, std::accumulate(weights.begin(), weights.end(), 0));
    for (std::size_t i = 0; i < weights.size(); ++i)
        if ((drawn -= weights[i]) < 0) return int(i);
    return -1;
}

int WeightedRandom::GetRandomWeightedIndex(const std::vector<int>& weights, const std::string& randomKey, YmKVDataBase& save) {
    std::vector<int> remaining, counts;
    for (std::size_t i = 0; i < weights.size(); ++i) {
        counts.push_back(save.ReadInt(randomKey + std::to_string(i)));
        remaining.push_back(std::max(weights[i] - counts[i], 0)); // the weights may have changed since
    }
    // Past this check at least one weight is positive, so after a reset Draw has something to find
    // and `index` can be used below.
    if (std::accumulate(weights.begin(), weights.end(), 0) < 1) {
        Log::Info("weight error!");
        return 0;
    }
    if (std::accumulate(remaining.begin(), remaining.end(), 0) == 0) {
        for (std::size_t i = 0; i < weights.size(); ++i) {
            Log::Info("WeightedRandom {}{}当前次数:{}", randomKey, i, counts[i]);
            save.WriteInt(randomKey + std::to_string(i), counts[i] = 0);
            remaining[i] = std::max(weights[i], 0);
        }
        Log::Info("WeightedRandom 随机完成，重置数据！");
    }
    int index = Draw(remaining);
    save.WriteInt(randomKey + std::to_string(index), counts[index] + 1);
    return index;
}
