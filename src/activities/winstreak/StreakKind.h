#pragma once
#include "activities/winstreak/WinStreakConfig.h"
#include "config/game/CD0_GEnum.h"

// What tells the three streaks apart, but for their rows and their pages.
struct StreakKind {
    StreakType type;
    std::string_view name; // of its row in the popup table, and of its folder
    Enum_CD0_GEnum_stats phase, wins, entriesByStage;
    ActivityRewardRow::Source source{};
    const char *rules, *rulesKey; // the template, and the save's key for "not seen yet"

    // ---- what giving up costs: a warning with its panel, or an icon among the things at stake
    int order;
    const char *warning = "", *panel = "", *stake = "";

    static std::span<const StreakKind> All();
    static const StreakKind& Of(StreakType type);
    std::string Key(std::string_view path) const; // of an asset in its folder; empty without a path
};
