#pragma once
#include "foundation/tables/Table.h"

// A level's place on the map, and what each of its three stars gives.
struct MapLevelConfig {
    int level = 0; // counted through the whole game
    int kitchen = 0, kitchen_level = 0;
    int diamond_lv1 = 0, diamond_lv2 = 0, diamond_lv3 = 0;
    int key_count_lv1 = 0, key_count_lv2 = 0, key_count_lv3 = 0;
    int is_keylevel_lv1 = 0, is_keylevel_lv2 = 0, is_keylevel_lv3 = 0;
    void Describe(Fields& f) {
        f("level", &level), f("kitchen", &kitchen), f("kitchen_level", &kitchen_level);
        f("diamond_lv1", &diamond_lv1), f("diamond_lv2", &diamond_lv2), f("diamond_lv3", &diamond_lv3);
        f("key_count_lv1", &key_count_lv1), f("key_count_lv2", &key_count_lv2), f("key_count_lv3", &key_count_lv3);
        f("is_keylevel_lv1", &is_keylevel_lv1), f("is_keylevel_lv2", &is_keylevel_lv2), f("is_keylevel_lv3", &is_keylevel_lv3);
    }
};
