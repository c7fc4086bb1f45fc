#pragma once
#include "engine/core/Random.h"

#include <string>
#include <vector>

class YmKVDataBase;

class WeightedRandom {
public:
    // Draws an index without putting it back: in as many draws as the weights' sum each comes exactly as often as its
    // weight says, then all begins anew. The counts live in `save` under randomKey + index, so that restarts change nothing.
    static int GetRandomWeightedIndex(const std::vector<int>& weights, const std::string& randomKey, YmKVDataBase& save);

    template <class T>
    struct RandomItem {
        T value;
        int probability = 0;
    };
    template <class T>
    static const T* GetRandomObject(const std::vector<RandomItem<T>>& items) { // none when there is nothing to draw
        std::vector<int> weights;
        for (auto& item : items) weights.push_back(item.probability);
        int index = Draw(weights);
        return index < 0 ? nullptr : &items[index].value;
    }

private:
    static int Draw(const std::vector<int>& weights);
};
