#include "check/Check.h"
#include "engine/core/Object.h"
#include "ExpectError.h"

#include <gtest/gtest.h>

namespace {

TEST(CheckTest, FindsNothingWrong) {
    Check check;
    check.Run();
    for (auto& fault : check.Faults()) ADD_FAILURE() << fault.Line();
    EXPECT_EQ(check.Summary().find(" 0 kitchens"), std::string::npos) << check.Summary();
}

TEST(CheckTest, ATableThatCantBeReadIsNamedAlone) { // not all that misses its rows
    const std::string key = "Assets/Kitchen/CD/Assets/CD11_Sounds.asset", known = R"("gt": 8000)";
    Check check;
    std::string text = *check.Text(key);
    check.Put(key, text.replace(text.find(known), known.size(), R"("gt": 8999)"));
    check.Run();
    ASSERT_EQ(check.Faults().size(), 2u);
    EXPECT_EQ(check.Faults()[0].Line().find(key + " row 8000, gt: 8999 has no meaning here"), 0u) << check.Faults()[0].Line();
}

TEST(CheckTest, AScriptHasFiftyRowsAtMost) {
    std::string rows = R"({"id": 500, "e": 1, "op": 2, "p1": 3100, "oa": 1},)";
    for (int id = 501; id <= 551; ++id) rows += fmt::format(R"({{"id": {}, "op": 592, "oa": {}}},)", id, int(id < 551));
    const std::string key = "Assets/Kitchen/KitchenFight_1_4/CD/CF9.json";
    Check check;
    std::string text = *check.Text(key);
    check.Put(key, text.insert(text.find('[') + 1, rows));
    auto found = [&] {
        return std::ranges::any_of(check.Faults(), [](auto& fault) { return fault.Line().ends_with("may take 51 rows; it has 50"); });
    };
    check.Run(found);
    EXPECT_TRUE(found());
}

// A file with one thing changed, and what the check says about it.
struct Broken {
    std::string_view file, from, to, fault;
    std::string_view log = ""; // an error that the tables themselves report
};

class BrokenContent : public testing::TestWithParam<Broken> {};

TEST_P(BrokenContent, IsFound) {
    const Broken& broken = GetParam();
    std::string key(broken.file);
    if (key[1] == '/') key = fmt::format("Assets/Kitchen/KitchenFight_1_{}/CD/{}.json", key[0], key.substr(2));
    else if (!key.starts_with("texts/")) key = "Assets/Kitchen/" + key;
    if (!broken.log.empty()) ExpectError(broken.log);

    Check check;
    std::string text = *check.Text(key);
    size_t at = text.find(broken.from);
    ASSERT_NE(at, std::string::npos) << "nothing to break";
    check.Put(key, text.replace(at, broken.from.size(), broken.to));

    auto said = [&] {
        std::string all;
        for (auto& fault : check.Faults()) all += fault.Line() + "\n";
        return all;
    };
    auto found = [&] { return said().find(broken.fault) != std::string::npos; };
    check.Run(found);
    EXPECT_TRUE(found()) << "it said:\n" << said();
}

constexpr std::string_view parameters = "CD/Assets/CD0_GConfig.asset", kitchens = "CD/Assets/MapKitchenConfig.asset",
                           worlds = "CD/Assets/MapWorldConfig.asset", stages = "GameMap/world_1/CD/MapStageConfig.json",
                           mapLevels = "GameMap/world_1/CD/MapLevelConfig.json", popups = "CD/Assets/PopupDataConfig.asset",
                           avatars = "CD/Assets/AvatarConfig.asset";

INSTANTIATE_TEST_SUITE_P(
    , BrokenContent,
    testing::Values(
        // the calendar
        Broken{"CD/Assets/PopupDataConfig.asset", R"("adt": "2,3,4")", R"("adt": "2,3")", "2026-01-01 has 0 streaks"},
        Broken{"CD/Assets/PopupDataConfig.asset", R"("adt": "2,3,4")", R"("adt": "2,3")",
               "row 1400010, count_down: its days last 48 hours"},
        Broken{"CD/Assets/PopupDataConfig.asset", R"("adt": "6,7,1")", R"("adt": "7,1,2")",
               "row 1400006, adt: its days begin on one without"},
        Broken{"CD/Assets/PopupDataConfig.asset", R"("adt": "4", )", R"("adt": "5", )", "2026-01-02 has 3 popups that open by themselves"},
        // what events pay
        Broken{"CD/Assets/CDFRewardConfig.asset", R"("diamond_normal": 20)", R"("diamond_normal": 40)", "Candy Workshop are worth 102"},
        Broken{"CD/Assets/DailyAwardConfig.asset", R"("diamond": 15)", R"("diamond": 0)", "the last step of the Daily Gift isn't its best"},
        Broken{"CD/Assets/ShopDataConfig.asset", "109140_180", "109140_300", "a reward holds 300 minutes"},
        Broken{"KitchenFight_900_1/CD/CF2_2.json", R"("id": 111)", R"("id": 121)", "level 11 opens without the customer"},
        // events with a scene
        Broken{parameters, R"(110311, "p1": "1", "p2": "3")", R"(110311, "p1": "1", "p2": "4")", "has no tables for this kitchen"},
        Broken{parameters, R"({"id": 3113, "k": 110311, "p1": "1", "p2": "3"},)", "", "Sundays never reach half"},
        Broken{parameters, R"({"id": 3161, "k": 110316, "p1": "1", "p2": "2"},)", "", "lacks the kitchen that its event falls back to"},
        Broken{"CD/Assets/YachtRewardConfig.asset", R"("lv": 10)", R"("lv": 9)", "its stage ends with level 10"},
        Broken{popups, R"(170, "count_down": 24)", "170", "without one its card closes at once"},
        Broken{popups, R"(210, "count_down": 24)", R"(210, "count_down": 23)", "it must start again without a gap"},
        Broken{popups, R"(3003, "FloatPriority": 180)", R"(3002, "FloatPriority": 180)", "it would load one scene over another"},
        // faces and names
        Broken{avatars, R"(8011, "Type": 1001, "diamon": 50)", R"(8011, "Type": 1001, "diamon": 0)", "row 8011, diamon: its way"},
        Broken{avatars, "9609500", "0", "row 8021, descrption1: its way"},
        Broken{avatars, R"("UnlockType": 0)", R"("UnlockType": 20005)", "row 8010, UnlockType: every player begins with it"},
        Broken{avatars, "8012", "8777", "8777.png"},
        Broken{"CD/Assets/RankingRewardConfig.asset", R"("9020")", R"("9099")", "there is no avatar 9099"},
        Broken{"CD/CDRN.json", R"("data": [)", R"("data": [], "old": [)", "there is no player's name"},
        // files and rows
        Broken{"1/CF3", R"("p61")", R"("p62")", "CF3.json row 3010, p62: there is no such column"},
        Broken{"1/CF3", R"("m": 21)", R"("m": 22)", "CF3.json row 3010, m: 22 has no meaning here"},
        Broken{"1/CF4", R"("p1":  8)", R"("p1": "8")", "CF4.json row 4010, p1: \"8\" is no whole number"},
        Broken{"1/CF4", R"("p1":  8)", R"("p1": 99999999999)", "CF4.json row 4010, p1: 99999999999 is beyond 32 bits"},
        Broken{"1/CF5", R"({"id":  2,)", R"({"id":  1,)", "CF5.json row 1: id 1 comes twice"},
        Broken{"1/CF6", "]}", "", "CF6.json: [json.exception.parse_error"},
        Broken{"CD/Assets/ShopDataConfig.asset", R"("diamond": 160)", R"("diamond": 100)",
               "row 1200002, diamond: it gives no more for a dollar"},
        Broken{"CD/Assets/GoldenTicketRewardConfig.asset", R"("score": 0)", R"("score": 5)", "row 1, score: tier 0 is reached"},
        Broken{"CD/Assets/GoldenTicketRewardConfig.asset", R"({"id": 3,)", R"({"id": 93,)", "row 4, id: ids rise by tier"},
        Broken{"CD/Assets/GoldenTicketRewardConfig.asset", "109133_1", "109160_1", "row 2, props: the next reset"},
        Broken{"CD/Assets/DailyAwardConfig.asset", "109101_1", "109111_300", "row 5, props: 109111 is timed"},
        Broken{"CD/Assets/DailyTaskConfig.asset", R"("taget": 90)", R"("taget": 50)", "row 2003, taget: it must be above"},
        Broken{"CD/Assets/TreasureHuntTypeConfig.asset", "15_30", "15", "row 1002, continue_cost: joker 2 has no price"},
        Broken{"CD/Assets/TreasureHuntTypeConfig.asset", R"("rounds": 5)", R"("rounds": 6)", "round 6 of card 1001 needs 3 rows"},
        Broken{"CD/Assets/TreasureHuntRewardConfig.asset", R"("coin": 40)", R"("coin": 40, "diamond": 1)", "a plain prize is one thing"},
        Broken{"CD/Assets/TreasureHuntTypeConfig.asset", R"("1_1")", R"("4_1")", "4 jokers are too many"},
        Broken{"CD/Assets/TreasureHuntRewardConfig.asset", R"("box_id": "1")", R"("box_id": "1", "coin": 5)", "neither coins nor diamonds"},
        Broken{"CD/Assets/PopupWindows.asset", R"(1400037, "first": 26)", R"(1400037, "first": 6)", "Songkran meets another hunt"},
        Broken{"CD/Assets/PopupWindows.asset", R"(1400038, "first": 26)", R"(1400038, "first": 25)", "hasn't the days of its hunt"},
        Broken{"CD/Assets/CDFRewardConfig.asset", R"("props_normal": "109103_1")", R"("props_normal": "109160_1")",
               "its hunt ticket unused"},
        Broken{"CD/Assets/WheelRewardConfig.asset", "1008", "1009", "its rows are 1001 to 1008"},
        Broken{"CD/Assets/DrinkMixerConfig.asset", "红,黄,蓝", "绿,黄,蓝", "row 1, colors: the lesson takes the red bottle"},
        Broken{"CD/Assets/EndlessPartyRewardConfig.asset", R"("diamond": 60)", R"("diamond": 90)", "row 1003: it shows other goods"},
        Broken{"CD/Assets/NoviceAwardConfig.asset", R"("25")", R"("26")", "row 1004, globalLv: 26 is not the level 1-2-10"},
        Broken{"CD/Assets/ShopDataConfig.asset", R"("109101_2", "discount": 40)", R"("109101,109102,109103,109104,109121", "discount": 40)",
               "row 1200050, props: Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/LimitedTime.prefab has room for 4"},
        Broken{"CD/YmGiftConfig.json", "1200050", "1200028", "row 1200028, id: its product can be bought only once"},
        Broken{"CD/YmGiftConfig.json", "1-2-1", "2-1-1", "row 1200050, lv: 2-1-1 is no level of world 1"},
        Broken{"CD/Assets/PermanentPackConfig.asset", "6,7", "6,8", "row 1, adt: 8 is no weekday"},
        // what columns point to
        Broken{"1/CF5", R"("fr": 4050)", R"("fr": 4051)", "CF5.json row 7, fr: there is no food 4051"},
        Broken{"1/CF5", R"("fr": 4050)", R"("fr": 4051)",
               "CF4.json row 4050: customers order it from level 1 on, but it can't be made there"},
        Broken{"1/CF5", R"("fr": 4050)", R"("fr": 4051)", "CF4.json row 4150: customers order it"},
        Broken{"1/CF5", R"("dv": 3, "fr": 4030)", R"("dv": 3, "fr": 4310)",
               "CF4.json row 4140: customers order it from level 3 on, but it can't be made there with devices of star 3"},
        Broken{"1/CF4", "3020;3030;3040;3070", "3020,3030", "row 4120, u: \"3020,3030\" is no device"},
        Broken{"2/CF6", "9351201", "9351999", "CF6.json row 10, lid: there is no text 9351999"},
        Broken{stages, "109101_1", "109901_1", "row 3, props: there is no item 109901"},
        Broken{stages, "109101_1", "109101_x", "row 3, props: \"109101_x\" is no items", "109101_x"},
        Broken{"KitchenFight/CD/CF0_7.json", "1001;1002", "1001;1099", "s1: there is no customer 1099"},
        Broken{parameters, "9110012", "9119012", "row 11, p3: there is no text 9119012"},
        Broken{"1/CF1", "9361103", "9369103", "CF1.json row 78, p4: there is no text 9369103"},
        Broken{mapLevels, R"("level": 40)", R"("level": 121)", "world.prefab: level 121 has no node"},
        Broken{kitchens, R"("kitchen": 4)", R"("kitchen": 5)", "world.prefab: kitchen 5 has no unlock position"},
        // texts
        Broken{"texts/levelflow.json", "\"fr\": \"Pause\"", "\"fr\": \"\"", "levelflow.json row 9602040, fr: the text is missing"},
        Broken{"texts/levelflow.json", "\"fr\": \"Pause\"", "\"it\": \"Pausa\"",
               "levelflow.json row 9602040, it: there is no such language"},
        Broken{"texts/levelflow.json", "Niveau {0}", "Niveau {1}", "row 9301001, fr: \"Niveau {1}\" has other marks"},
        Broken{"texts/levelflow.json", "9602000", "9100004", "row 9100004: it is in texts/common.json too"},
        Broken{"KitchenFight/CD/CD2_2.json", "9600212", "9600211", "texts/story.json row 9600212: no table uses it"},
        // parameters, levels and pools
        Broken{"1/CF1", R"("p": 2, "p1": 18)", R"("p": 1, "p1": 18)", "CF1.json row 2, p: a second row of kind 1"},
        Broken{"1/CF2_1", R"("lv":  4, "s": 2)", R"("lv":  4, "s": 3)", "level 4 lacks star 2"},
        Broken{"1/CF2_1", R"("h1": 1)", R"("h1": 19)", "CF2_1.json row 11, h1: CF1 has no row of kind 21 for 19"},
        Broken{"1/CF1", R"("p1": 901, "p4": 4050)", R"("p1": 901, "p4": 4210)",
               "CF1.json row 51, p4: level 1 doesn't have the dish Orange juice"},
        Broken{"1/CF1", R"("p1": 11, "p2": 4010, "p3": 2)", R"("p1": 11, "p2": 11, "p3": 2)", "row 30, p2: pool 11 leads back to itself"},
        Broken{"1/CF1", R"("id": 52, "p": 32, "p1": 901)", R"("id": 52, "p": 32, "p1": 902)", "the rows of pool 901 don't stand together"},
        Broken{"1/CF2_1", R"("t": 100102, "t1":)", R"("t": 100102, "t1": 13, "tn":)", "row 71, t1: 12 customers can't give 13"},
        Broken{"1/CF2_1", R"("t1":  100,)", R"("t1":   60,)", "row 12, t1: star 2 asks for no more than star 1"},
        Broken{"1/CF2_2", R"("p1": 3065, "p2": 4210)", R"("p1": 3100, "p2": 4210)",
               "row 81, p1: level 8 doesn't have the device Croissant oven"},
        // devices, foods and recipes
        Broken{"1/CF2_1", R"("u1": "3080")", R"("u1": "3070")", "CF3.json row 3070: it opens more than once"},
        Broken{"1/CF5", R"("dv": 3, "fr": 4010)", R"("dv": 2, "fr": 4010)", "row 1, dv: it needs a row for any level"},
        Broken{"1/CF4", R"("d": 4320, "t": 1)", R"("d": 4320, "t": 0)", "row 4310, t: food that burns can be thrown away"},
        Broken{"1/CF4", R"("r": "4050;4110;4130")", R"("r": "4110;4110;4130")", "row 4150, r: it can't be built one part at a time"},
        Broken{"1/CF4", R"("p2": 15, "p3": 20)", R"("p2": 15, "p3": 14)", "row 4050, p1: its price must rise"},
        Broken{"1/CF4", R"("u": "3060;3065")", R"("u": "3060")", "row 4210, u: it takes the devices 3060;3065"},
        Broken{"KitchenFight_1_1/Device.prefab", R"(order="2" level="1" food="0.93")", R"(order="3" level="1" food="0.93")",
               "CF3.json row 3020: its slots don't stand in their order"},
        Broken{"KitchenFight_1_1/Device.prefab", R"(name="3100_0")", R"(name="3100")",
               "CF3.json row 3100: Croissant oven has no locked look"},
        Broken{"KitchenFight_1_1/GameLv.prefab", R"(name="3080")", R"(name="3081")", "CF3.json row 3080: Strawberry bowl has no place"},
        Broken{"KitchenFight_1_1/Food.prefab", R"(name="4040_1")", R"(name="4041_1")", "CF4.json row 4040: Pancake, burnt has no look"},
        Broken{"KitchenFight_1_1/FoodUI.prefab", R"(name="4150")", R"(name="4151")",
               "CF4.json row 4150: Strawberry cream pancake has no icon"},
        Broken{"KitchenFight_1_1/FoodUI.prefab", "<node", "<nodes", "CF4.json row 4050: Pancake has no icon"},
        // device scripts
        Broken{"4/CF9", R"("op": 130, "p1": 4101)", R"("op": 130, "p1": 4109)", "CF9.json row 21, p1: there is no food 4109"},
        Broken{"4/CF9", R"("op": 108, "p1": 3120)", R"("op": 108, "p1": 3121)", "CF9.json row 22, p1: there is no device 3121"},
        Broken{"4/CF9", R"("p3": 13,)", R"("p3": 17,)", "CF9.json row 11: there is no row 17 to go on to"},
        Broken{"4/CF9", R"("p3": 13,)", R"("p3": 14,)", "CF9.json row 13: no script reaches it"},
        Broken{"4/CF9", R"("p4": 15})", R"("p4": 11})", "CF9.json row 11: its script leads back to it"},
        Broken{"4/CF9", R"("op": 102)", R"("op": 103)", "CF9.json row 62, op: 103 has no behaviour"},
        Broken{"4/CF9", R"("p1": 3110, "oa": 1)", R"("p1": 3110, "oa": 23)", "row 20, oa: an automatic script must begin with a condition"},
        Broken{"4/CF9", R"("op": 9015, "p1": 4110)", R"("op": 9015, "p1": 4140)", "row 24, p2: Doughnut has no stack size"},
        Broken{"KitchenFight_1_4/Device.prefab", "<Ym_VisualDevice_FoodThrowPoint/>", "", "row 24, p1: Doughnut fryer has no throw point"},
        Broken{"KitchenFight_1_4/Device.prefab", "<Ym_VisualFoodFlyTarget/>", "", "slot 1 of Doughnut rack has no landing target"},
        Broken{"4/steps", R"("gives": 4110)", R"("gives": 4310)", "steps.json row 2: no such script of Doughnut fryer has to do with"},
        // upgrades
        Broken{"KitchenFight_1_1/Device.prefab", R"(order="3" level="2" food="0.93")", R"(order="3" level="3" food="0.93")",
               "CF6.json row 30, p21: there is room for 2, 2, 3"},
        Broken{"1/CF6", R"("p31": 6, "p32": 5)", R"("p31": 6, "p32": 6)", "row 10, p31: Coffee maker takes 6, 5, 4 s"},
        Broken{"1/CF2_1", "30_1;40_1", "30_1;80_1", "row 51, up1: upgrade 80 isn't open yet"},
        // tutorials
        Broken{"CD/Assets/CD2_1_Guide.asset", R"("c": 31)", R"("c": 11)", "31 is for the steps that wait for a food"},
        Broken{"CD/Assets/CD2_1_Guide.asset", R"("s": 1)", R"("s": 0)", "no row saves this step"},
        Broken{"1/CF2_2", R"("p1": 3010, "p2": 4010)", R"("p1": 3030, "p2": 4050)",
               "the tutorial of level 1 misses it: no Coffee in Coffee maker"},
        Broken{"1/CF2_1", R"("up1": "80_1")", R"("up1": "80_1", "lc": 0)", "the tutorial of level 13 misses it: burning must be forbidden"},
        Broken{"1/CF1", R"("p": 290, "p1": 3,)", R"("p": 290, "p1": 2,)", "row 78, p1: level 2 has a tutorial of its own"},
        // map, shared tables, new player
        Broken{stages, R"("key_count": 4)", R"("key_count": 5)", "row 1, key_count: its levels give 4 keys"},
        Broken{stages, R"("1_4")", R"("1_3")", "stages don't cover the levels"},
        Broken{mapLevels, R"("key_count_lv2": 0)", R"("key_count_lv2": 1)", "row 1, diamond_lv1: a star gives a key or diamonds, not both"},
        Broken{kitchens, R"("world": 2, "kitchen": 1)", R"("world": 2, "kitchen": 2)", "row 201, closed: it is open without tables"},
        Broken{worlds, R"("availableDate": "")", R"("availableDate": "2099")", "row 1, availableDate: a day is written yyyyMMdd"},
        Broken{"KitchenFight/CD/CF0_6.json", R"("walk_happy")", R"("")", "CF0_6.json row 1001: an animation has no name"},
        Broken{"KitchenFight/CD/CF0_8.json", R"("i1": 0)", R"("i1": 3)", "the row for all levels is missing"},
        Broken{parameters, R"("k": 119004, "p1": "5")", R"("k": 119004, "p1": "0")", "a new player has no lives"},
        Broken{parameters, R"("p1": "109123", "p2": "2")", R"("p1": "109123", "p2": "1")", "item 109123 opens in kitchen 2, level 4"}),
    [](const auto& info) { return fmt::format("{}", info.index); });

} // namespace
