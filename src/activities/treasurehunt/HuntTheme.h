#pragma once
#include "foundation/tables/Sound.h"

#include <optional>
#include <span>
#include <string>

// What tells one hunt from the other, beside its pictures.
struct HuntTheme {
    enum class Resets { AtItsStart, AtItsEnd };

    std::string_view name; // of its popup row and its templates' folder; its pack's row adds "Pack"
    Resets resets;
    int jokerWords;
    bool jokerAlwaysJumps;        // also out of a box that wasn't picked, and it leaves in a way of its own
    float prizePause, jokerPause; // seconds for which a box that wasn't picked shows what it held
    std::optional<Sound> prizeSound;
    std::string_view jokerSound; // a file, in place of the splash

    std::string PackName() const { return std::string(name) + "Pack"; }
    std::string Key(std::string_view file) const; // of a template: "MainPage"

    static std::span<const HuntTheme> All();
    static const HuntTheme* Of(std::string_view rowName); // a hunt's or its pack's
};
