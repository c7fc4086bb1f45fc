#pragma once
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
    void Derive() {
        auto range = ReadPairs(stageLevels);
        if (!range.empty()) std::tie(MinLevel, MaxLevel) = range.front();
        PropsDictionary = ItemList::Read(props, fmt::format("MapStageConfig row {}", id));
    }
};
