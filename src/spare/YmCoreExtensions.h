#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"

#include <numeric>
#include <string>
#include <vector>

class Node;
struct Colour;

std::string ToHex(const Colour& colour); // "#FF7F00", without its alpha
void FlipX(Node& node, bool flip);       // mirrored or not, whatever it was
void FlipY(Node& node, bool flip);

// A member by its name in any letter case, or by its number. A text that is neither is logged; an empty one isn't.
template <NamedEnum E>
E ToEnum(std::string_view text, E defaultValue) {
    if (text.empty()) return defaultValue;
    std::optional<E> member = ParseEnum<E>(text);
    if (!member) Log::Error("ToEnum: \"{}\" names no member", text);
    return member.value_or(defaultValue);
}

// A sign alone, +1 or -1: equally likely for 1, and -1 the likelier the greater the value is.
template <class T>
T SetRandomSign(T value) {
    return Random::Shared().Range(0.f, 1.f) * value < 0.5 ? T(1) : T(-1);
}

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
