#pragma once
#include "foundation/tables/Table.h"

#define NAME_TYPES(X) X(无, 0) X(玩家, 1) /* a player's */ X(AI, 2)
NAMED_ENUM(Enum_CDRN_t, NAME_TYPES)

#define NAME_LANGUAGES(X) \
    X(无, 0) X(中文, 1) /* Chinese */ X(英文, 2) /* English */ X(日语, 3) X(韩语, 4) X(俄语, 5) X(阿拉伯语, 6) X(法语, 7) X(西语, 8) X(葡萄牙语, 9) X(繁体中文, 10)
NAMED_ENUM(Enum_CDRN_l, NAME_LANGUAGES)

// A nickname. Saves hold places in this table, so rows are only ever appended.
struct CDRN {
    int id = 0;
    std::string n;
    Enum_CDRN_t t_enum{};
    Enum_CDRN_l l_enum{};
    void Describe(Fields& f) { f("id", &id), f("n", &n), f("t", &t_enum), f("l", &l_enum); }
};
