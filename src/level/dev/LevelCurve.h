#pragma once
#include "config/kitchen/CF2_1.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

// How much a level asks.
enum class LevelMood { Rest, Work, Hard };

// A kitchen's levels as their designer thinks of them: a line for each in CD/curve.txt, from which its rows follow.
struct LevelCurve {
    struct Level {
        LevelMood mood{};
        std::vector<CF2_1> rows; // one for each star; all but their goals, which bots find
    };
    std::vector<Level> levels;

    static std::optional<LevelCurve> Read(std::string_view text, std::string_view where,
                                          int stars = 3); // none, and an error, for a bad line
    static LevelCurve Of(const std::vector<CF2_1>& rows); // that somebody wrote by hand
    std::string Table() const;                            // the text of CF2_1.json
};
