#pragma once
#include "foundation/core/YmStringExtensions.h"

#include <fmt/ranges.h>
#include <algorithm>

// One guess: what stands on each stage. The save has it as "102,0,301": a bottle's colour, plus its mark.
struct MixerRound {
    enum Mark { Right = 0, Wrong = 100, Placed = 200 };
    static constexpr int Empty = 0;

    std::vector<int> entries;

    static MixerRound Read(std::string_view record) { return {SplitToIntList(record)}; }
    std::string Record() const { return fmt::format("{}", fmt::join(entries, ",")); }

    static int ColorOf(int entry) { return entry == Empty ? 0 : 100 + entry % 100; }
    static int MarkOf(int entry) { return entry - ColorOf(entry); }
    bool Holds(int color) const { return std::ranges::count(entries, color, ColorOf) > 0; }
    bool IsFull() const { return std::ranges::count(entries, Empty) == 0; }

    MixerRound Judged(const std::vector<int>& target) const {
        MixerRound judged;
        for (size_t i = 0; i < entries.size(); ++i)
            judged.entries.push_back(ColorOf(entries[i]) + (ColorOf(entries[i]) == target[i] ? Right : Wrong));
        return judged;
    }
    MixerRound Next() const { // after a judged one: the right bottles stay
        MixerRound next;
        for (int entry : entries) next.entries.push_back(MarkOf(entry) == Right ? entry : Empty);
        return next;
    }
};
