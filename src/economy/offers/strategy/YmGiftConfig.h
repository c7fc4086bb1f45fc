#pragma once
#include "engine/core/Enum.h"
#include "foundation/tables/Table.h"

#define GIFT_KINDS(X) \
    X(无, 0) \
    X(新手礼包, 1)    /* for novices */ \
    X(去广告礼包, 10) /* ends the ads */ \
    X(限时特惠, 20)   /* the special offer; the kinds below have no rules */ \
    X(节日礼包, 30) X(假期礼包, 50) X(进程中礼包, 60)
NAMED_ENUM(Enum_YmGiftConfig_t, GIFT_KINDS)

// A row of the table of offers.
struct YmGiftConfig {
    static constexpr const char* Key = "Assets/Kitchen/CD/YmGiftConfig.json";

    int id = 0;     // of a special offer also its product's
    int t = 0;      // its kind
    int l = 0;      // tier of a special offer: 1 for who spends most, to 4
    int a = 0;      // 1: a pack that ends the ads is always offered
    std::string lv; // "1-2-1": from where on
    int cd1 = 0;    // hours on offer
    int cd2 = 0;    // hours of pause after them
    int cd3 = 0;    // days in which a bought one isn't drawn again
    void Describe(Fields& f);

    Enum_YmGiftConfig_t t_enum{};
    int m_WorldId = 0, m_KitchenId = 0, m_levelId = 0;
    void Derive();
    void ParseLvId();
    YmGiftConfig Clone() const { return {id, t, l, a, lv, cd1, cd2, cd3, t_enum}; }

    bool IsOpenAt(int world, int kitchen, int level) const; // a lower world or a lower kitchen is enough
};

using YmGiftConfigHelper = Table<YmGiftConfig>;
