#pragma once
#include "engine/core/Random.h"

#include <numeric>
#include <vector>

// `count` different indices below `size` in random order; all of them when there are fewer.
inline std::vector<int> GetUniqueRandomObjectIDs(int size, int count) {
    std::vector<int> ids(size);
    std::iota(ids.begin(), ids.end(), 0);
    Random::Shared().Shuffle(ids);
    ids.resize(std::clamp(count, 0, size));
    return ids;
}

template <class T>
std::vector<T> GetUniqueRandomObjects(const std::vector<T>& list, int count) {
    std::vector<T> chosen;
    for (int id : GetUniqueRandomObjectIDs(int(list.size()), count)) chosen.push_back(list[id]);
    return chosen;
}

// The element at `index`, or a random one when there is none.
template <class T>
const T& GetByIndexOrRandom(const std::vector<T>& list, int index) {
    return list[index >= 0 && index < int(list.size()) ? index : Random::Shared().Range(0, int(list.size()))];
}
