/*
 * Checks how configuration tables are read from JSON, indexed and queried, mostly with a few rows
 * written inside each test. Read turns such rows into a table and lets it build its indexes, and
 * Ids flattens a result into text, so one comparison covers both content and order. Code that asks
 * the running game for something gets its answers from Level and Player, which are put into
 * Service for as long as a test needs them. Errors that a test provokes are announced with
 * ExpectError before the call that logs them.
 */
#include "config/game/AddressableAssetManager.h"
#include "config/game/AvatarConfig.h"
#include "config/game/CD0_GConfig.h"
#include "config/game/CD2_2.h"
#include "config/game/Player.h"
#include "config/kitchen/Ym_FightConfig.h"
#include "config/levels/CF0_7.h"
#include "config/levels/CF0_8.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Service.h"
#include "engine/files/Json.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "foundation/core/Lists.h"
#include "foundation/saves/YmKVDataBase.h"
#include "spare/CD99_TestAI.h"
#include "spare/NoviceChefAwardConfig.h"
#include "spare/YmAppCfg.h"
#include "spare/YmGooglePlayAssetDeliveryCfg.h"

#include <gtest/gtest.h>
#include <fstream>

namespace {

// Wraps the rows in the "data" object that the loader looks for. CacheData is called only for
// types that have it, so plain tables and helpers with indexes share this one reader. The check is
// an EXPECT because an ASSERT can't be used in a function that returns a value.
template <class Table>
Table Read(std::string_view rows) {
    Table table;
    EXPECT_TRUE(table.LoadJsonFromString(fmt::format(R"({{"data": [{}]}})", rows), "rows"));
    if constexpr (requires { table.CacheData(); }) table.CacheData();
    return table;
}

// Each id is followed by a space, the last one too, which is why the expected texts end in one.
std::string Ids(const auto& rows) {
    std::string text;
    for (auto* row : rows) text += fmt::format("{} ", row->id);
    return text;
}

TEST(TablesTest, ADamagedTextLeavesTheTableAsItWas) {
    Table<CF5> recipes;
    ASSERT_TRUE(recipes.LoadJsonFromString(R"({"data": [{"id": 1, "f1": 4000, "unknown": "is left out"}, {"id": 2}]})"));
    // The four texts fail at different depths: broken JSON, no "data", a text where a number
    // belongs, and a number above 2147483647, the largest 32-bit int. The last two must name the
    // row by its id, and the field.
    constexpr std::pair<std::string_view, std::string_view> damaged[] = {
        {R"({"data": [{"id": 1, "f1": 40)", "CF5.json: JSON Decode Error!"},
        {R"({"rows": []})", "CF5.json: Get JSON Null!"},
        {R"({"data": [{"id": 7, "f1": "raw"}]})", "CF5.json row 7: \"f1\" doesn't take \"raw\""},
        {R"({"data": [{"id": 8, "ts1": 3000000000}]})", "CF5.json row 8: \"ts1\" doesn't take 3000000000"},
    };
    for (auto [text, error] : damaged) {
        ExpectError("CF5.json");
        std::string log;
        // The listener collects the whole message, as ExpectError is given only the file name
        // here. It holds a reference to log, so it has to be removed before log goes out of scope
        // at the end of the round.
        int listener = Log::Listen([&](Log::Level, std::string_view line) { log.append(line).append("\n"); });
        EXPECT_FALSE(recipes.LoadJsonFromString(text, "CF5.json"));
        Log::Unlisten(listener);
        EXPECT_NE(log.find(error), std::string::npos) << log;
        // A failed load must change nothing: row 1 keeps its 4000 even after the first text, which
        // has the same id with another value.
        ASSERT_EQ(recipes.data.size(), 2u);
        EXPECT_EQ(recipes.data[0].f1, 4000);
    }
}

TEST(TablesTest, ListsLeaveOutWhatIsNoNumber) {
    // The entry x and the empty one are dropped, while the blank before 5 does no harm.
    EXPECT_EQ(ReadIds("3010;x;;3020; 5"), (std::vector{3010, 3020, 5}));
    // An entry must have exactly two numbers, so 40 and 50_2_3 are both dropped.
    EXPECT_EQ(ReadPairs("30_1;40;50_2_3;60_2"), (std::vector<std::pair<int, int>>{{30, 1}, {60, 2}}));
    EXPECT_EQ(ReadNames("look,,tap"), (std::vector<std::string>{"look", "tap"}));

    // An item without a count counts as one. Entries such as "109123_" and "x" are skipped and
    // reading goes on to 109121. A repeated item keeps its first count, 2, and isn't added up to
    // 7. An entry with three numbers ends the reading, so the 109121 behind it is lost.
    struct {
        std::string_view text, items, error;
    } cases[] = {
        {"", "", ""},
        {"109123,109101_2", "109123x1 109101x2 ", ""}, // in this order
        {"109101_2,109123_,x,109121", "109101x2 109121x1 ", "is no item with its count"},
        {"109101_2,109101_5", "109101x2 ", "names an item again"},
        {"109101_2,109123_1_1,109121", "109101x2 ", "more than an item and a count"},
    };
    for (auto& test : cases) {
        // An empty error means that the text must be read without complaint.
        if (!test.error.empty()) ExpectError(test.error);
        std::string items;
        for (auto [item, count] : ItemList::Read(test.text, "row 1")) items += fmt::format("{}x{} ", int(item), count);
        EXPECT_EQ(items, test.items) << test.text;
    }
}

// Rows are told apart by k, and for some values of k by their parameters too. Rows 2 and 8 repeat
// an earlier row and are reported. Row 4 repeats row 3 and is left out without a message, which
// the comparison of the whole log pins down.
TEST(TablesTest, GlobalParametersKeepTheFirstRow) {
    auto rows =
        Read<Table<CD0_GConfig>>(R"({"id": 1, "k": 119101, "p1": "109101", "p2": "1"}, {"id": 2, "k": 119101, "p1": "109101", "p2": "2"},
        {"id": 3, "k": 110311, "p1": "1", "p2": "2"}, {"id": 4, "k": 110311, "p1": "1", "p2": "2"}, {"id": 5, "k": 110311, "p1": "1", "p2": "3"},
        {"id": 6, "k": 119102, "p1": "109101", "p2": "7"}, {"id": 7, "k": 119003, "p1": "12a"}, {"id": 8, "k": 119003, "p1": "50"},
        {"id": 9, "k": 110315, "p1": "1", "p2": "4"})");
    std::vector<std::string> log;
    int listener = Log::Listen([&](Log::Level, std::string_view line) { log.emplace_back(line); });
    CD0_GConfig_Helper config;
    config.CacheGConfig(rows.data);
    Log::Unlisten(listener);
    EXPECT_EQ(log, (std::vector<std::string>{"CD0_GConfig 重复数据！ID:2,k:道具列表", "CD0_GConfig 重复数据！ID:8,k:S_钻石"}));

    ASSERT_EQ(config.m_CachedGConfigs_ItemKeyList.size(), 1u);
    EXPECT_EQ(config.m_CachedGConfigs_ItemKeyList[0].id_name, 1);
    EXPECT_EQ(Ids(config.GetConfigLittleDiningList()), "3 5 ");
    // Row 7 came first and stays, although its "12a" reads as 0. The 50 of row 8 doesn't replace
    // it.
    EXPECT_EQ(config.GetCD0_GConfigByK(Enum_CD0_GConfig_k::S_钻石)->p1_vint, 0);
    EXPECT_EQ(config.GetCD0_GConfigByK(Enum_CD0_GConfig_k::S_道具数量), nullptr); // it has a list
    EXPECT_EQ(config.GetCD0_GConfigItemCount(Enum_CD0_GConfig_data::超级炊具)->p2_vint, 7);
    EXPECT_TRUE(config.IsSessonEnable(4));
    // None of the rows holds 10001, so this is the answer when nothing is configured.
    EXPECT_EQ(config.Get_NewWorldId(), 10001);
}

// Every parameter text is read three ways, and each way fails on its own. 30000000000000000000 is
// too large for an int and gives 0 there, but is kept as a float and as a big integer. A text with
// a letter in it, such as "12a", gives 0 in all three, not 12.
TEST(TablesTest, AParameterIsReadAsEachKindOfNumber) {
    const struct {
        std::string_view text;
        int whole;
        float fraction;
        std::string_view big;
    } cases[] = {{"-12", -12, -12, "-12"},
                 {"0.25", 0, 0.25f, "0"},
                 {"30000000000000000000", 0, 3e19f, "30000000000000000000"},
                 {"12a", 0, 0, "0"},
                 {"", 0, 0, "0"}};
    for (auto& one : cases) {
        // The row is copied out, because the table it comes from is gone at the end of this
        // statement.
        CD0_GConfig row = Read<Table<CD0_GConfig>>(fmt::format(R"({{"p8": "{}"}})", one.text)).data.at(0);
        EXPECT_EQ(row.p8_vint, one.whole) << one.text;
        EXPECT_EQ(row.p8_vfloat, one.fraction) << one.text;
        EXPECT_EQ(row.p8_BigInteger.Text(), one.big);
    }
}

// ClearData forgets plain parameters and worlds, but an enabled session stays enabled.
TEST(TablesTest, ClearedParametersKeepWhatActivitiesOpen) {
    auto rows = Read<Table<CD0_GConfig>>(R"({"id": 1, "k": 119003, "p1": "50"}, {"id": 2, "k": 110301, "p1": "10001"},
        {"id": 3, "k": 110301, "p1": "10002"}, {"id": 4, "k": 110315, "p1": "1", "p2": "4"})");
    CD0_GConfig_Helper config;
    config.CacheGConfig(rows.data);
    EXPECT_EQ(config.GetCfgP1ValueByK(Enum_CD0_GConfig_k::S_钻石), 50);
    // The helper returns the address of the very row it was given and makes no copy, so the rows
    // must live as long as the helper is used.
    EXPECT_EQ(config.GetCD0_GConfig_LevelByWorldId(10002), &rows.data[2]);
    config.ClearData();
    EXPECT_EQ(config.GetCfgP1ValueByK(Enum_CD0_GConfig_k::S_钻石), 0);
    EXPECT_EQ(config.GetCD0_GConfig_LevelByWorldId(10002), nullptr);
    EXPECT_TRUE(config.IsSessonEnable(4));
}

// The value of ct decides where a row goes: into single settings, into the food relations or into
// the list of actions. Rows 14 to 17 have kinds that don't appear in that list. Where two rows
// answer the same question, the first one counts, as with devices 30 and 31 for food 40.
TEST(TablesTest, ATestPlayersRulesAreSortedByKind) {
    auto player = Read<CD99_TestAI::Helper>(R"({"id": 1, "ct": 101, "p1": 2, "p2": 3}, {"id": 2, "ct": 102, "p1": 4, "p2": 9, "p3": 7},
        {"id": 3, "ct": 111, "p1": 250}, {"id": 4, "ct": 161, "p1": 30, "p2": 40}, {"id": 5, "ct": 161, "p1": 31, "p2": 40},
        {"id": 6, "ct": 165, "p1": 32, "p2": 41}, {"id": 7, "ct": 162, "p1": 40, "p2": 42}, {"id": 8, "ct": 166, "p1": 41, "p2": 43},
        {"id": 9, "ct": 171, "p1": 42}, {"id": 10, "ct": 171, "p1": 42}, {"id": 11, "ct": 181, "p1": 42, "p2": 7, "p3": 7, "p10": 5},
        {"id": 12, "ct": 901}, {"id": 12, "ct": 902}, {"id": 13, "ct": 201}, {"id": 14, "ct": 9001}, {"id": 15, "ct": 1001, "p1": 8},
        {"id": 16, "ct": 5, "p1": 1}, {"id": 17, "ct": 5})");
    // Row 1 gives world 2 and kitchen 3, row 2 the levels 4 to 9. Its p3 of 7 comes out as 3
    // stars.
    EXPECT_EQ(std::tuple(player.m_WorldId, player.m_KitchenId, player.m_StartLv, player.m_EndLv, player.m_Star), std::tuple(2, 3, 4, 9, 3));
    // The value is given in thousandths: 250 becomes 0.25.
    EXPECT_EQ(player.m_HumanTouch, 0.25f);
    EXPECT_EQ(Ids(player.m_AIList), "12 13 ");
    // Two rows have the id 12. Both are in the list, but the lookup finds the first, with 901.
    EXPECT_EQ(int(player.GetConfigById(12)->ct_enum), 901);
    EXPECT_EQ(player.IsDeviceProductFood(40), 30);
    EXPECT_EQ(player.IsDeviceProductFoodAnytime(41), 32);
    EXPECT_TRUE(player.IsFoodCraftFood(40, 42) && player.IsFoodProductFood(41, 43));
    // The relations are kept apart by kind: 41 and 43 are linked by ct 166, so the question that
    // ct 162 answers gets a no. An unknown food must not match 0 either.
    EXPECT_FALSE(player.IsFoodCraftFood(41, 43) || player.IsFoodProductFood(99, 0));
    EXPECT_EQ(player.GetFoodCraftCondition(42)->id, 9);
    // The parameters 7, 7 and 5 become 7 and 5: a repeated value is taken once, and the unset ones
    // between p3 and p10 are skipped.
    EXPECT_EQ(*player.GetFoodLinkOrder(42), (std::vector{7, 5}));
}

// These rows have no ct of 5, and the same numbers now mean something else. The world comes from
// ct 1001, while ct 101, which set the world in the test above, is an action in the list.
TEST(TablesTest, ATestPlayerWithoutTheSwitchHasTheOlderForm) {
    auto player = Read<CD99_TestAI::Helper>(R"({"id": 1, "ct": 2, "p1": 25}, {"id": 2, "ct": 1}, {"id": 3, "ct": 1001, "p1": 2, "p2": 3},
        {"id": 4, "ct": 101, "p1": 8}, {"id": 5, "ct": 9101, "p1": 40, "p2": 41}, {"id": 6, "ct": 9102, "p1": 30, "p2": 40},
        {"id": 7, "ct": 9111, "p1": 40, "p2": 41, "p3": 42, "p4": 30, "p7": 1}, {"id": 8, "ct": 9111, "p1": 43}, {"id": 9, "ct": 9001})");
    EXPECT_EQ(std::tuple(player.m_TestSpeed, player.m_TestCount, player.m_WorldId), std::tuple(10, 1, 2));
    EXPECT_EQ(Ids(player.m_AIList), "4 9 ");
    EXPECT_TRUE(player.IsFoodProductFood(40, 41));
    EXPECT_EQ(player.IsDeviceProductFoodAnytime(40), 30);
    // Row 7 says that 40 goes with 41, 42 and 30, and its p7 of 1 becomes the flag. Row 8 names
    // only food 43 and so yields no order: null, not an empty list.
    EXPECT_EQ(*player.GetAutoFoodCraft(40), (std::vector<CD99AICraftOrder>{{41, 42, 30, true}}));
    EXPECT_EQ(player.GetAutoFoodCraft(43), nullptr);
}

// Covers both ways in: rows in a table, and a single object read by ReadJsonText with objects and
// lists nested in it.
TEST(TablesTest, SpareRecordsAreReadLikeAllOthers) {
    EXPECT_EQ(Read<Table<NoviceChefAwardConfig>>(R"({"dayIndex": 2, "suit": 7})").data.at(0).suit, 7);
    YmAppCfg app;
    ASSERT_TRUE(ReadJsonText(app, R"({"ads_config": {"reward_id": {"vivo": "r1"}, "ads_switch": {"vivo": true}}})", "app"));
    EXPECT_EQ(app.ads_config.reward_id.vivo, "r1");
    EXPECT_TRUE(app.ads_config.ads_switch.vivo);
    YmGoogleRemoteAssetPackDataCfg packs;
    ASSERT_TRUE(ReadJsonText(packs, R"({"assetList": [{"PackName": "beach", "AssetBundles": ["sand", "sea"]}]})", "packs"));
    EXPECT_EQ(packs.assetList.at(0).AssetBundles.at(1), "sea");
}

// Rows with p 31 are split first by p1, the pool, and then by p10, the group. Rows 1 and 2 share
// both and form one group, row 3 starts a second group and row 4 is alone in pool 2. Row 5 has
// another p, so it stays out of these groups although its p1 and p10 match row 3.
TEST(TablesTest, PoolsComeInGroups) {
    auto params = Read<CF1::Helper>(
        R"({"id": 1, "p": 31, "p1": 1, "p10": 1}, {"id": 2, "p": 31, "p1": 1, "p10": 1}, {"id": 3, "p": 31, "p1": 1, "p10": 2},
        {"id": 4, "p": 31, "p1": 2, "p10": 2}, {"id": 5, "p": 32, "p1": 1, "p10": 2}, {"id": 6, "p": 21, "p1": 3, "p2": 40}, {"id": 7, "p": 21, "p1": 3, "p2": 50},
        {"id": 8, "p": 290, "p1": 0}, {"id": 9, "p": 290, "p1": 3}, {"id": 10, "p": 290, "p1": 3}, {"id": 11, "p": 15, "p1": 2000}, {"id": 12, "p": 205, "p1": 3010, "p2": 2})");
    std::string groups;
    for (int pool : {1, 2})
        for (auto& group : *params.GetParamFood(pool)) groups += fmt::format("[{}]", Ids(group));
    EXPECT_EQ(groups, "[1 2 ][3 ][4 ]");
    EXPECT_EQ(params.GetParam3(1)->size(), 1u);
    EXPECT_EQ(params.GetParam3(2), nullptr);
    // Rows 6 and 7 both answer for 3, and the first one's 40 is kept.
    EXPECT_EQ(params.GetParam1(3)->p2, 40);
    EXPECT_EQ(Ids(*params.GetGuide1ListbyLv(3)), "9 10 ");
    // Row 8 has a p1 of 0, and still nothing is listed under 0.
    EXPECT_EQ(params.GetGuide1ListbyLv(0), nullptr);
    EXPECT_EQ(params.GetCfg(Enum_CF1_p::顾客上菜手速间隔时间)->p1, 2000);
    EXPECT_EQ(params.GetDeviceMinLv(3010), 2);
    // A device without a row gives 0, not an error.
    EXPECT_EQ(params.GetDeviceMinLv(3020), 0);
}

// Each table has its own way to fall back. Devices take the highest level that isn't above the one
// asked for: 2 finds level 1, and 5 finds level 3. Level 0 lies below all rows and is an error.
TEST(TablesTest, WhatIsMissingFallsBack) {
    auto devices = Read<CF3::Helper>(R"({"id": 3010, "lv": 1}, {"id": 3010, "lv": 3})");
    EXPECT_EQ(devices.GetDeviceByIdLv(3010, 2)->lv, 1);
    EXPECT_EQ(devices.GetDeviceByIdLv(3010, 5)->lv, 3);
    ExpectError("设备ID:3010 等级:0 未找到对应的配置！");
    EXPECT_EQ(devices.GetDeviceByIdLv(3010, 0), nullptr);

    auto difficulty =
        Read<CF0_8::Helper>(R"({"id": 1}, {"id": 2, "i1": 1, "i2": 2}, {"id": 3, "i1": 1, "i2": 2, "i3": 7}, {"id": 4, "i1": 3})");
    // The row that fits most closely wins: world, kitchen and level, then world and kitchen, then
    // the world alone, and last the row without any of them. World 1 with kitchen 3 falls through
    // to row 1, as no row is for world 1 alone.
    for (auto [world, kitchen, level, id] :
         {std::array{1, 2, 7, 3}, std::array{1, 2, 8, 2}, std::array{1, 3, 7, 1}, std::array{3, 3, 7, 4}})
        EXPECT_EQ(difficulty.Get(world, kitchen, level)->id, id);

    auto combos = Read<CF0_7::Helper>(
        R"({"id": 1, "t": 11}, {"id": 2, "t": 12, "p1": 1, "p2": 11}, {"id": 3, "t": 12, "p1": 2, "p2": 1}, {"id": 4, "t": 11}, {"id": 5, "t": 1})");
    // World 1 with kitchen 1 has no row of its own and takes the general one with t 11. There are
    // two of these, and here the later one, row 4, counts.
    for (auto [world, kitchen, id] : {std::array{1, 11, 2}, std::array{2, 1, 3}, std::array{1, 1, 4}})
        EXPECT_EQ(combos.GetComboConfig(world, kitchen)->id, id);
    EXPECT_EQ(combos.GetCustomerConfigById(1, 11)->id, 5);
}

TEST(TablesTest, ActivitiesDrawTheirLevels) {
    auto levels = Read<CF2_1::Helper>(
        R"({"id": 1, "lv": 5, "s": 1, "m": 100001, "m1": 4, "m2": 4, "t": 100103, "t1": 20, "t2": 20, "lc": 12, "u1": "3070;3080"},
        {"id": 2, "lv": 3, "s": 1, "m": 100002, "m1": 60, "t": 100101, "t1": 10, "lc": 5, "u1": "3070", "up1": "30_1"})");
    // The fixed seed makes each run draw the same values, so the set of results can be compared
    // exactly.
    Random random(7);
    std::set<int> drawn;
    for (int i = 0; i < 60; ++i) {
        // Init writes its results to the _Real fields, so a row can be drawn again and again from
        // the same settings.
        levels.data[0].Init(random);
        drawn.insert(int(levels.data[0].lc_enum_Real));
    }
    EXPECT_EQ(drawn, (std::set{4, 5, 6}));
    EXPECT_EQ(levels.data[0].t1_Real, 12); // four customers take three dishes each at most
    levels.data[1].Init(random);
    EXPECT_EQ(levels.data[1].lc_enum_Real, Enum_CF2_1_lc::生气_垃圾);
    // With 60 customers the limit is far above the 10 dishes asked for, so the number stays as it
    // is.
    EXPECT_EQ(levels.data[1].t1_Real, 10);
    EXPECT_EQ(levels.GetDeviceUnlockLv(3070), 5); // the first row counts
    EXPECT_EQ(levels.m_UpgradeTipOrderCfgList.at(0).Lv, 3);
}

TEST(TablesTest, StoriesBelongToTheLevelOfTheirFirstLine) {
    auto story = Read<CD2_2::Helper>(
        R"({"id": 7, "sl": "1_1_2"}, {"id": 7, "sl": "1_1_9"}, {"id": 8, "sl": "1_1_3"}, {"id": 7, "sl": "1_1_2"}, {"id": 9, "sl": "2_x_5"})");
    EXPECT_EQ(story.GetConfig(1, 1, 2)->size(), 2u);
    EXPECT_EQ(story.GetConfig(1, 1, 3)->size(), 1u);
    // A level without a story gives null, not an empty list.
    EXPECT_EQ(story.GetConfig(1, 1, 4), nullptr);
    // The x is read as 0 and keeps its place, so the 5 after it is still the level.
    EXPECT_EQ(std::tie(story.data[4].m_WorldId, story.data[4].m_KitchenId, story.data[4].m_Level), std::tuple(2, 0, 5));
}

// Plays the running level for scripts that ask how far a food or device is unlocked. What isn't in
// the maps has level 0, which means not unlocked. The lookups use contains and at, since
// operator[] would insert and can't be called in a const method.
struct Level final : RunningLevel {
    std::map<int, int> foods, devices;
    Ym_FightConfig config;
    int GetFoodLvById(int food) const override { return foods.contains(food) ? foods.at(food) : 0; }
    int GetDeviceLvById(int device) const override { return devices.contains(device) ? devices.at(device) : 0; }
    // The interface wants a pointer that can be written through from a const method, hence the
    // cast.
    Ym_FightConfig* Config() const override { return const_cast<Ym_FightConfig*>(&config); }
};

TEST(TablesTest, DeviceScriptsDeclare) {
    // The path is relative, so the test has to be started from the directory that contains tests.
    std::ifstream file("tests/config/CF9.json");
    std::string text(std::istreambuf_iterator<char>(file), {});
    Level level;
    level.config.Take("CF9.json", text, "CF9.json");
    level.config.Take(
        "CF4.json",
        R"({"data": [{"id": 4401, "p1": 1, "p2": 2, "p3": 3}, {"id": 4402, "p1": 10, "p2": 20, "p3": 30}, {"id": 4403, "p1": 100}, {"id": 5, "r": "3;1;2"}]})",
        "CF4.json");
    // This must stop the test on failure, because the next line follows the pointer.
    ASSERT_TRUE(level.config.IsVisualConfigLoaded());
    const CF9::Helper& scripts = *level.config.m_VisualConfig;

    EXPECT_EQ(Ids(scripts.ListAuto) + Ids(scripts.ListTouch), "1 2 ");
    EXPECT_EQ(scripts.GetConfigById(3)->op_enum, Enum_CF9_op::A501当前工具烹饪食物P1_时间毫秒P2);
    EXPECT_EQ(scripts.GetConfigById(10), nullptr); // a declaration is no script

    EXPECT_TRUE(scripts.IsVisualLogic(3010));
    EXPECT_FALSE(scripts.IsVisualLogic(3020));
    EXPECT_TRUE(scripts.IsVisualDeviceTouchAll(3020));
    EXPECT_TRUE(scripts.IsVisualDeviceProductFood(3020, 4020));
    EXPECT_FALSE(scripts.IsVisualDeviceProductFood(3020, 4021));
    EXPECT_EQ(scripts.GetVisualDeviceTouchLink(3030), 3040);
    EXPECT_EQ(scripts.GetVisualDeviceTouchLinkSource(3040), 3030);
    EXPECT_EQ(scripts.GetVisualDeviceTouchAnimationLink(3030), 3050);

    // The linked food decides as soon as it is unlocked, even with the lower level: food 2 and
    // device 5 give 2, not 5. The device is asked only when the food is at 0.
    for (auto [food, device, size] : {std::array{2, 5, 2}, std::array{0, 5, 5}, std::array{0, 0, 0}}) { // the linked food goes first
        level.foods = {{4101, food}}, level.devices = {{3101, device}};
        EXPECT_EQ(scripts.GetVisualFoodStackSize(4001, level), size);
    }
    // For this food the size isn't simply the level: food level 5 gives 4, and device level 2
    // gives 9.
    for (auto [food, device, size] : {std::array{2, 5, 2}, std::array{5, 5, 4}, std::array{0, 2, 9}, std::array{0, 1, 0}}) {
        level.foods = {{4102, food}}, level.devices = {{3102, device}};
        EXPECT_EQ(scripts.GetVisualFoodStackSize(4002, level), size);
    }
    EXPECT_TRUE(scripts.IsVisualFoodStackEnable(4002));
    EXPECT_FALSE(scripts.IsVisualFoodStackEnable(4003));

    EXPECT_EQ(scripts.GetVisualFoodRenderer_Lv_DId_DLV(4003)->id, 30);
    EXPECT_EQ(Ids(*scripts.GetVisualFoodRenderer_Lv_FId_DLV(4003)), "31 32 ");
    EXPECT_EQ(Ids(*scripts.GetVisualDeviceRednerer(3010)), "33 ");
    EXPECT_EQ(scripts.GetVisualFoodRenderer_Lv_FId_FLV(4003)->id, 34);
    EXPECT_EQ(scripts.GetVisualFoodExtends(4003)->id, 35);

    EXPECT_EQ(scripts.GetVisualFoodSpecialMerge(4200)->id, 40);
    EXPECT_EQ(Ids(*scripts.GetVisualSubFoodSpecialMerge(4203)), "41 ");
    EXPECT_EQ(scripts.GetVisualFoodSpecialMerge(4210), nullptr); // without sides
    const int parts[] = {4201};
    EXPECT_EQ(level.config.CanFoodSMerge(4200, 4202, parts), 4200);
    EXPECT_EQ(level.config.CanFoodSMerge(4201, 4202, parts), 4200); // two sides make the main food
    EXPECT_EQ(level.config.CanFoodSMerge(4200, 4201, parts), 0);    // it is on it
    EXPECT_EQ(level.config.CanFoodSMerge(4200, 4202, {}), 0);

    EXPECT_FALSE(scripts.IsVisualFoodAutoCraft(4300));
    EXPECT_TRUE(scripts.IsVisualFoodAutoCraft(4301));
    EXPECT_EQ(scripts.GetVisualFoodServe(4301), 4302);
    EXPECT_EQ(scripts.GetVisualFoodSpecialMergeDevice(4400)->id, 62);

    // At level 2 each food adds its p2, so 4401 gives 2 and 4402 gives 20, together 22. Food 4403
    // would add 100 but has level 0. The set remembers which foods were already counted.
    level.foods = {{4401, 2}, {4402, 2}}; // 4403 isn't unlocked, and 4401 counts once
    std::set<int> counted;
    EXPECT_EQ(scripts.GetVisualSubFoodSpecialPrice(level, 4400, counted), 22);
    EXPECT_EQ(scripts.GetVisualSubFoodSpecialPrice(level, 4401, counted), std::nullopt);

    // Without a running level a food stands only for itself. With one, its parts are looked up in
    // that level's config and come back sorted, although the row lists them as 3;1;2.
    EXPECT_EQ(CF9::Helper::GetVisualFoodExtendList(5), std::vector{5});
    Service<RunningLevel>::Set(&level);
    EXPECT_EQ(CF9::Helper::GetVisualFoodExtendList(5), (std::vector{1, 2, 3}));
    // The level is a local variable, so the service must let go of it before the test returns.
    Service<RunningLevel>::Set(nullptr);
}

// Plays the player's save, progress and clock at once. It registers itself for all three on
// construction and leaves on destruction, so the services answer exactly as long as the variable
// is in scope.
struct Player final : PlayerSave, PlayerMap, PlayerClock {
    std::unique_ptr<YmKVDataBase> save = YmKVDataBase::FromBytes("");
    std::pair<int, int> latest{12, 2};
    DateTime now{2024, 1, 31, 20, 0, 0, DateTime::Zone::Local};
    std::map<int, int> stars;

    YmKVDataBase* GetDataBase() override { return save.get(); }
    int GetConfigValueIntP2(Enum_CD0_GConfig_k, int, int fallback) override { return fallback; }
    // An upgrade that isn't in the map gets 0 stars, as operator[] adds it with that value.
    int GetUpgradeStar(int, int, int upgrade) override { return stars[upgrade]; }
    // As this is always true, a no from IsAllUpgrade in a test must have another cause, such as
    // the stars.
    bool GetKitchenUpgradeAll(int, int) override { return true; }
    std::pair<int, int> GetLatestGlobalLevel() override { return latest; }
    DateTime GetCurrentDateTime(bool) override { return now; }

    Player() {
        Service<PlayerSave>::Set(this);
        Service<PlayerMap>::Set(this);
        Service<PlayerClock>::Set(this);
    }
    ~Player() {
        Service<PlayerSave>::Set(nullptr);
        Service<PlayerMap>::Set(nullptr);
        Service<PlayerClock>::Set(nullptr);
    }
};

TEST(TablesTest, AvatarsUnlockAndLockAgain) {
    auto avatars = Read<Table<AvatarConfig>>(
                       R"({"id": 1, "UnlockType": 20003, "level": "12-3"}, {"id": 2, "UnlockType": 20001, "PurchaseResetType": 3001},
        {"id": 3, "UnlockType": 20001, "availableDate": "20240301", "expireDate": "20240310"}, {"id": 4, "UnlockType": 20003, "level": "12/3"}, {"id": 5}, {"id": 6, "UnlockType": 20001, "expireDate": "soon"})")
                       .data;
    // These two checks have to run before the Player is created: without the services a level
    // condition counts as not met, while an avatar without any condition is unlocked.
    EXPECT_FALSE(avatars[0].IsUnlocked()); // nobody answers
    EXPECT_TRUE(avatars[4].IsUnlocked());

    Player player;
    // The condition "12-3" asks for three stars on level 12, and the player has two. Being on
    // level 13 fulfils it even with no stars there.
    EXPECT_FALSE(avatars[0].IsUnlocked());
    player.latest = {13, 0};
    EXPECT_TRUE(avatars[0].IsUnlocked());
    player.latest = {1, 0};
    EXPECT_TRUE(avatars[0].IsUnlocked()); // for good
    EXPECT_EQ(avatars[0].GetAvatarUnlockedDateTime(), player.now);

    avatars[1].Unlock();
    EXPECT_TRUE(avatars[1].IsUnlocked());
    // Five hours after January 31, 20:00 it is February 1, 01:00. The new month locks the avatar
    // again, however little time has passed.
    player.now = player.now.AddHours(5); // February
    EXPECT_FALSE(avatars[1].IsUnlocked());
    player.save->WriteBool("AvatarUnlockedPrefix2", true); // without its time
    EXPECT_FALSE(avatars[1].IsUnlocked());

    // The first and the last day both belong to the period. 2024 is a leap year, so February 29 is
    // the day just before it.
    for (auto [month, day, there] : {std::array{2, 29, 0}, std::array{3, 1, 1}, std::array{3, 10, 1}, std::array{3, 11, 0}}) {
        player.now = DateTime(2024, month, day, 12, 0, 0, DateTime::Zone::Local);
        EXPECT_EQ(avatars[2].IsInAvailableDate(), bool(there)) << month << "/" << day;
    }
    ExpectError("\"12/3\" is no level with its stars");
    EXPECT_FALSE(avatars[3].IsUnlocked());
    ExpectError("\"soon\" is no day");
    EXPECT_FALSE(avatars[5].IsInAvailableDate());
}

// The number of stars picks the column: upgrade 10 has two and reads dp2, upgrade 20 has three and
// reads dp3. Columns don't add up, so the sc_1 in dp1 isn't granted and gives 0.
TEST(TablesTest, UpgradesGrantWhatTheirStarSays) {
    Player player;
    player.stars = {{10, 2}, {20, 3}};
    Ym_FightConfig config;
    config.Take("CF6.json", R"({"data": [{"id": 10, "dp1": "sc_1:9", "dp2": "sc_4062:2; sc_4063 : 5 ;"}, {"id": 20, "dp3": "sc_4064:x"}]})",
                "CF6.json");
    ExpectError("动态参数配置错误"); // the empty last entry, and the x
    config.InitDynamicParam();
    EXPECT_EQ(config.GetDynamicParamInt("sc", 4062), 2);
    EXPECT_EQ(config.GetDynamicParamInt("sc", 4063), 5);
    EXPECT_EQ(config.GetDynamicParamInt("sc", 1), 0);
    EXPECT_EQ(config.GetDynamicParamInt("sc", 4064), 0);
    // The key that gave 0 above now gives 3 without a new InitDynamicParam, so the level type is
    // looked at when the value is read.
    config.levelType = LevelType::DiningCar;
    EXPECT_EQ(config.GetDynamicParamInt("sc", 1), 3);
    EXPECT_FALSE(config.IsAllUpgrade());
    player.stars = {{10, 3}, {20, 3}};
    EXPECT_TRUE(config.IsAllUpgrade());
}

// Starts from a reset engine, so that the first question meets a manager with nothing loaded, and
// lets time follow the steps, so that the loads advance only with Frame::Steps.
TEST(TablesTest, ManagersShareTheirRows) {
    ResetEngine();
    Time::UseSteps();
    auto& assets = AddressableAssetManager::Instance();
    EXPECT_EQ(assets.GetAssets<AvatarConfig>("AvatarConfig"), nullptr);
    assets.LoadConfigs().Forget();
    Frame::Steps(60);
    ExpectError("Missing.asset");
    assets.LoadAssetConfig("Assets/Kitchen/CD/Assets/Missing.asset").Forget();
    Frame::Steps(3);

    auto* avatars = assets.GetAssets<AvatarConfig>("AvatarConfig");
    ASSERT_NE(avatars, nullptr);
    EXPECT_EQ(avatars->data.at(0).id, 8010);
    assets.LoadConfigs().Forget(); // a second load frees no rows
    Frame::Steps(3);
    // The pointer must be the same as before, because whoever got it earlier may still hold it.
    EXPECT_EQ(assets.GetAssets<AvatarConfig>("AvatarConfig"), avatars);
    EXPECT_EQ(avatars->data.at(0).id, 8010);
    // An asset that failed to load gives an empty table, whereas one that wasn't loaded yet gave
    // null at the start of the test.
    EXPECT_TRUE(assets.GetAssets<AvatarConfig>("Missing")->data.empty()); // the game starts all the same
    ResetEngine();
}

} // namespace
