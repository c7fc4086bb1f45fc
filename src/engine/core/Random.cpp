/*
 * Turns a seed into a repeatable stream of 32-bit draws, from which both forms of Range take their
 * numbers.
 */
#include "engine/core/Random.h"

#include "engine/core/Service.h"

Random& Random::Shared() {
    struct Stream : Random {
        Stream() : Random(1) {}
    };
    return Instances::Of<Stream>();
}

void Random::Seed(std::uint64_t seed) {
    m_State = seed * 0x9E3779B97F4A7C15ull + 0x1234567;
    Next();
    Next();
}

std::uint32_t Random::Next() { // PCG32
    std::uint64_t old = m_State;
    m_State = old * 6364136223846793005ull + 1442695040888963407ull;
    std::uint32_t shifted = std::uint32_t(((old >> 18) ^ old) >> 27), turn = std::uint32_t(old >> 59);
    return (shifted >> turn) | (shifted << ((32 - turn) & 31));
}

int Random::Range(int from, int below) {
    if (below <= from) return from;
    std::uint64_t span = std::uint64_t(std::int64_t(below) - from);
    // Scales the draw into the span: for [0, 6) a draw of 0x80000000 gives 3.
    return int(from + std::int64_t((Next() * span) >> 32));
}

// The upper 24 bits fit a float exactly and are divided by their greatest value, so both ends can
// come up.
float Random::Range(float from, float to) { return from + (to - from) * (float(Next() >> 8) / 16777215.f); }
