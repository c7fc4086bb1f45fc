#include "level/dev/LevelCurve.h"

#include "engine/files/Asset.h"

#include <gtest/gtest.h>

// Who changes a curve and forgets to tune, or changes the rows by hand, hears of it here.
TEST(LevelCurveTest, TheRowsOfAKitchenAreThoseOfItsCurve) {
    int kitchens = 0;
    for (const std::string& key : Assets::Keys()) {
        if (!key.ends_with("/curve.txt")) continue;
        ++kitchens;
        const std::string tableKey = key.substr(0, key.rfind('/')) + "/CF2_1.json";
        CF2_1::Helper table;
        ASSERT_TRUE(table.LoadJsonFromString(Assets::ReadText(tableKey, ""), tableKey));
        ASSERT_FALSE(table.data.empty()) << key;
        const int stars = table.data.back().s; // an event's levels have one
        auto curve = LevelCurve::Read(Assets::ReadText(key, ""), key, stars);
        ASSERT_TRUE(curve);
        ASSERT_EQ(table.data.size(), stars * curve->levels.size()) << key;
        for (const CF2_1& row : table.data) {
            auto untuned = [](const CF2_1& r) { return std::tie(r.id, r.h4, r.m_enum, r.m1, r.t_enum, r.lc_enum, r.lt_enum, r.up1, r.u1); };
            EXPECT_TRUE(untuned(row) == untuned(curve->levels[row.lv - 1].rows[row.s - 1])) << tableKey << ", row " << row.id;
        }
    }
    EXPECT_GT(kitchens, 0);
}
