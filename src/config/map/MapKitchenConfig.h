#pragma once
#include "config/map/AvatarIds.h"
#include "foundation/core/Lists.h"
#include "foundation/tables/Table.h"

// A kitchen of a world, and what the player gets when it opens.
struct MapKitchenConfig {
    int id = 0;
    int world = 0, kitchen = 0;
    int name = 0, cn_name = 0; // texts
    int diamond = 0, coin = 0;
    std::string props, avatars;
    int closed = 0;            // 1: it never opens
    std::string availableDate; // yyyyMMdd; empty: at once
    void Describe(Fields& f) {
        f("id", &id), f("world", &world), f("kitchen", &kitchen), f("name", &name).To("text"), f("cn_name", &cn_name).To("text");
        f("diamond", &diamond), f("coin", &coin), f("props", &props).To("items"), f("avatars", &avatars).To("avatar");
        f("closed", &closed), f("availableDate", &availableDate);
    }

    ItemList PropsDictionary;   // props
    std::vector<int> AvatarIds; // avatars
    void Derive() {
        PropsDictionary = ItemList::Read(props, fmt::format("MapKitchenConfig row {}", id));
        AvatarIds = ReadAvatarIds(avatars);
    }
};
