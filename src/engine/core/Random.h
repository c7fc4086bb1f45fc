#pragma once
#include <cstdint>
#include <span>
#include <utility>

// Draws and shuffles of our own, so that no library changes the result of a seed.
class Random {
public:
    explicit Random(std::uint64_t seed) { Seed(seed); }
    static Random& Shared(); // the stream that everybody draws from who has none of their own

    void Seed(std::uint64_t seed);
    std::uint32_t Next();
    int Range(int from, int below);    // [from, below); [a, a) gives a
    float Range(float from, float to); // [from, to]
    float Value() { return Range(0.f, 1.f); }
    bool Chance(float probability) { return Value() < probability; }

    template <class List>
    void Shuffle(List& list) {
        for (int i = int(std::size(list)) - 1; i > 0; --i) std::swap(list[i], list[Range(0, i + 1)]);
    }
    template <class List>
    auto& Pick(List& list) {
        return list[Range(0, int(std::size(list)))];
    }

private:
    std::uint64_t m_State = 0;
};
