/*
 * Describes a gift box earned over a span of a kitchen's levels. Describe binds the columns, and
 * Derive then turns the texts into the span, the items and the avatar ids, so Covers has no real
 * limits before Derive has run.
 */
#pragma once
#include "config/map/AvatarIds.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

// Some levels of a kitchen whose keys fill a gift box.
struct MapStageConfig {
    int id = 0;
    int kitchen_id = 0;
    std::string stageLevels; // first and last: "1_4"
    int key_count = 0;
    int diamond = 0, coin = 0;
    std::string props, avatars;
    void Describe(Fields& f) {
        f("id", &id), f("kitchen_id", &kitchen_id), f("stageLevels", &stageLevels), f("key_count", &key_count);
        f("diamond", &diamond), f("coin", &coin), f("props", &props).To("items"), f("avatars", &avatars).To("avatar");
    }

    int MinLevel = 0, MaxLevel = 0; // stageLevels
    ItemList PropsDictionary;       // props
    std::vector<int> AvatarIds;     // avatars
    bool Covers(int level) const { return MinLevel <= level && level <= MaxLevel; }
    void Derive() {
        // A text without exactly one '_' is logged but still read. "1_4" gives 1 to 4; in "7" both
        // cuts take the whole text, so the stage covers level 7 alone. A side that is no number
        // becomes 0.
        if (std::ranges::count(stageLevels, '_') != 1) Log::Warning("阶段关卡配置错误！");
        MinLevel = ReadNumber(stageLevels.substr(0, stageLevels.find('_'))).value_or(0);
        MaxLevel = ReadNumber(stageLevels.substr(stageLevels.rfind('_') + 1)).value_or(0);
        AvatarIds = ReadAvatarIds(avatars);
        PropsDictionary = ItemList::Read(props, fmt::format("MapStageConfig row {}", id));
    }
};
