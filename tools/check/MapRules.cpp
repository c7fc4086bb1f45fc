// The map, what all kitchens share, and what a new player starts with.
#include "check/Kitchen.h"
#include "config/game/CD0_GConfig.h"
#include "config/levels/CF0_6.h"
#include "config/levels/CF0_7.h"
#include "config/levels/CF0_8.h"
#include "config/map/MapKitchenConfig.h"
#include "config/map/MapLevelConfig.h"
#include "config/map/MapStageConfig.h"
#include "config/map/MapWorldConfig.h"

using Key = Enum_CD0_GConfig_k;
using Item = Enum_CD0_GConfig_data;

namespace {

// Compares the map tables with each other, with the kitchens that have tables, and with the
// parameters a new player begins with. Each rule stands alone: it reads its rows through the Check
// and reports through Say, so their order doesn't matter. The strings here are shared, both to
// read a table and to name it in a report. The stage rule goes world by world, the others look at
// tables that serve the whole game.
const std::string worldTable = "Assets/Kitchen/CD/Assets/MapWorldConfig.asset",
                  kitchenTable = "Assets/Kitchen/CD/Assets/MapKitchenConfig.asset",
                  parameterTable = "Assets/Kitchen/CD/Assets/CD0_GConfig.asset";

const CheckRule stages("Stages cover all levels, and their boxes give something", [](Check& check) {
    constexpr int levelsOfAWorld = 120;
    // The world's number comes from the path that matched, and leads to the stage table beside
    // that level table.
    for (auto& match : Check::Find("Assets/Kitchen/GameMap/world_{0}/CD/MapLevelConfig.json")) {
        const std::string stageTable = fmt::format("Assets/Kitchen/GameMap/world_{}/CD/MapStageConfig.json", match.numbers[0]);
        auto& levels = check.Rows<MapLevelConfig>(match.key);
        std::map<int, int> keys; // of each kitchen; the first two of world 1 count as one
        // This index runs on across all stages of the world, so each stage must begin with the row
        // after the last one of the stage before.
        size_t next = 0;
        // World 1 begins with level 1, world 2 with (2 - 1) * 120 + 1 = 121.
        int id = 1, number = (match.numbers[0] - 1) * levelsOfAWorld + 1; // levels count through the whole game
        for (const MapStageConfig& stage : check.Rows<MapStageConfig>(stageTable)) {
            if (stage.id != id++) check.Say(stageTable, stage.id, "id", "stages are numbered from 1 on");
            int sum = 0;
            for (int level = stage.MinLevel; level <= stage.MaxLevel; ++level, ++next) {
                // The bound is tested first, as a stage may reach past the last row. On a mismatch
                // the index stays where it is, so later stages can be reported too, and the sum
                // below holds only the levels before it.
                if (next >= levels.size() || levels[next].kitchen != stage.kitchen_id || levels[next].kitchen_level != level) {
                    check.Say(stageTable, stage.id, "stageLevels", "stages don't cover the levels of the map in their order");
                    break;
                }
                sum += levels[next].key_count_lv1 + levels[next].key_count_lv2 + levels[next].key_count_lv3;
            }
            if (sum != stage.key_count) check.Say(stageTable, stage.id, "key_count", fmt::format("its levels give {} keys", sum));
            if (!stage.diamond && !stage.coin && stage.PropsDictionary.empty())
                check.Say(stageTable, stage.id, "props", "the box is empty");
            // In world 1 the keys of kitchen 2 are added to those of kitchen 1, so the two
            // together must come to 40. Every other kitchen that has stages must reach 40 alone.
            keys[match.numbers[0] == 1 && stage.kitchen_id == 2 ? 1 : stage.kitchen_id] += stage.key_count;
        }
        // Rows left over after the last stage belong to none; the loop above can't notice them.
        if (next != levels.size()) check.Say(stageTable, "", "stageLevels", "some levels lie in no stage");
        for (auto [kitchen, count] : keys)
            if (count != 40)
                check.Say(stageTable, "", "key_count", fmt::format("the boxes of kitchen {} take {} keys in all, not 40", kitchen, count));
        for (const MapLevelConfig& row : levels) {
            // The expected number moves on with each row whatever the row holds, so one missing
            // level shifts all rows after it and each of them is reported.
            if (row.level != number++) check.Say(match.key, row.level, "level", "the numbers have a gap");
            // Each star is judged by itself: a level may give a key at star 1 and diamonds at star
            // 2.
            if ((row.key_count_lv1 && row.diamond_lv1) || (row.key_count_lv2 && row.diamond_lv2) || (row.key_count_lv3 && row.diamond_lv3))
                check.Say(match.key, row.level, "diamond_lv1", "a star gives a key or diamonds, not both");
            if (match.numbers[0] == 1 && row.kitchen == 1 && row.kitchen_level == 11 && !row.key_count_lv2)
                check.Say(match.key, row.level, "key_count_lv2", "a tutorial needs this key at star 2");
        }
    }
});

const CheckRule open("Kitchens and worlds open with their tables only", [](Check& check) {
    // Only the form is tested, eight digits and nothing else: 20270301 passes, 2027-03-01 doesn't.
    auto isDay = [](const std::string& text) { return text.size() == 8 && text.find_first_not_of("0123456789") == text.npos; };
    for (const MapKitchenConfig& row : check.Rows<MapKitchenConfig>(kitchenTable)) {
        // A kitchen counts as complete when Kitchen::All lists its world and number; a row marked
        // as closed needs no such entry.
        bool complete =
            std::ranges::any_of(Kitchen::All(check), [&](auto& k) { return k->world == row.world && k->number == row.kitchen; });
        if (!row.closed && !complete) check.Say(kitchenTable, row.id, "closed", "it is open without tables");
        // One minute of endless lives doesn't count as something to show, so a reward of that
        // alone is reported like an empty one.
        bool shown = std::ranges::any_of(row.PropsDictionary, [](auto& item) { return item.first != Item::获得无限体力一分钟; });
        if (!row.diamond && !row.coin && !shown) check.Say(kitchenTable, row.id, "props", "it gives nothing that can be shown");
        if (!row.availableDate.empty() && !isDay(row.availableDate))
            check.Say(kitchenTable, row.id, "availableDate", "a day is written yyyyMMdd");
    }
    for (const MapWorldConfig& row : check.Rows<MapWorldConfig>(worldTable)) {
        if (!row.availableDate.empty() && !isDay(row.availableDate))
            check.Say(worldTable, row.world_id, "availableDate", "a day is written yyyyMMdd");
        bool any = std::ranges::any_of(Kitchen::All(check), [&](auto& k) { return k->world == row.world_id; });
        // A world with a date may still lack its kitchens; one without a date needs at least one.
        if (row.availableDate.empty() && !any) check.Say(worldTable, row.world_id, "availableDate", "it is open without tables");
    }
});

const CheckRule shared("Customers, combos and difficulty are there for every kitchen", [](Check& check) {
    const std::string folder = "Assets/Kitchen/KitchenFight/CD/";
    for (const CF0_6& row : check.Rows<CF0_6>(folder + "CF0_6.json"))
        for (const std::string* clip : {&row.p1, &row.p2, &row.p3, &row.p11, &row.p12, &row.p21, &row.p22, &row.p31, &row.p32, &row.p41})
            if (clip->empty()) check.Say(folder + "CF0_6.json", row.id, "", "an animation has no name");
    // Collects the kinds that occur, so that the two defaults can be asked for once all rows are
    // read.
    std::set<Enum_CF0_7_t> kinds;
    for (const CF0_7& row : check.Rows<CF0_7>(folder + "CF0_7.json")) {
        kinds.insert(row.t_enum);
        // The minimum of five customers holds for the default list and for special lists alike;
        // rows of other kinds are not measured.
        bool customers = row.t_enum == Enum_CF0_7_t::顾客默认配置 || row.t_enum == Enum_CF0_7_t::顾客配置;
        if (customers && row.CustomerIdList.size() < 5)
            check.Say(folder + "CF0_7.json", row.id, "s1", "four stand at the counter at once, so it takes five or more");
    }
    if (!kinds.contains(Enum_CF0_7_t::顾客默认配置)) check.Say(folder + "CF0_7.json", "the customers of all kitchens are missing");
    if (!kinds.contains(Enum_CF0_7_t::餐厅默认连击配置)) check.Say(folder + "CF0_7.json", "the combos of all kitchens are missing");
    // A row with 0 in i1, i2 and i3 is the one for all levels. An empty table has none either, and
    // is reported here.
    if (std::ranges::none_of(check.Rows<CF0_8>(folder + "CF0_8.json"), [](const CF0_8& row) { return !row.i1 && !row.i2 && !row.i3; }))
        check.Say(folder + "CF0_8.json", "the row for all levels is missing");
});

const CheckRule start("A new player can begin, and items open where they are explained", [](Check& check) {
    struct Unlock {
        Item item;
        int kitchen, level;
    };
    // Item, kitchen and level where its tutorial stands. These must agree with the unlock rows of
    // the parameter table; whoever moves an unlock there has to change this list too.
    constexpr Unlock unlocks[] = {{Item::超级炊具, 1, 13}, {Item::双倍收入, 2, 13}, {Item::立即烹饪, 2, 6}, {Item::自动上菜, 2, 23},
                                  {Item::小蛋糕, 2, 9},    {Item::魔法棒, 2, 19},   {Item::糖果, 2, 4}};
    // Both maps keep the first row of a key, since emplace leaves an existing entry alone. They
    // point into the rows of the table and copy nothing.
    std::map<Key, const CD0_GConfig*> first;
    std::map<int, const CD0_GConfig*> opens;
    for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(parameterTable)) {
        first.emplace(row.k_enum, &row);
        // In these rows p1 is the item, p2 the kitchen and p3 the level.
        if (row.k_enum == Key::道具解锁关卡) opens.emplace(row.p1_vint, &row);
    }
    for (Key key : {Key::当前启用的最新世界ID, Key::世界关卡配置, Key::S_钻石, Key::S_体力, Key::S_钞票, Key::S_当前主线餐厅,
                    Key::S_当前主线关卡, Key::S_误点模式})
        if (!first.contains(key)) check.Say(parameterTable, fmt::format("the parameter {} is missing", int(key)));
    // A missing row was reported just above, so only a row that is there is tested for its value.
    if (auto lives = first.find(Key::S_体力); lives != first.end() && lives->second->p1_vint < 1)
        check.Say(parameterTable, lives->second->id, "p1", "a new player has no lives");
    for (const Unlock& unlock : unlocks) {
        auto row = opens.find(int(unlock.item));
        // The test for the end comes first, as the others read through the iterator. For 双倍收入 the
        // row must hold kitchen 2 and level 13.
        if (row == opens.end() || row->second->p2_vint != unlock.kitchen || row->second->p3_vint != unlock.level)
            check.Say(parameterTable, row == opens.end() ? "" : std::to_string(row->second->id), "p2",
                      fmt::format("item {} opens in kitchen {}, level {}, where its tutorial stands", int(unlock.item), unlock.kitchen,
                                  unlock.level));
    }
});

const CheckRule texts("Texts that parameters name are there", [](Check& check) {
    auto test = [&](const std::string& file, int row, std::string_view column, int id) {
        // An id of 0 means that no text is named, and passes.
        if (id && !check.Texts().contains(id)) check.Say(file, row, column, fmt::format("there is no text {}", id));
    };
    for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(parameterTable))
        if (row.k_enum == Key::道具列表) test(parameterTable, row.id, "p2", row.p2_vint), test(parameterTable, row.id, "p3", row.p3_vint);
    // Beside the parameters, the guides for new dishes name a text in p4, in the CF1 table of each
    // kitchen.
    for (auto& kitchen : Kitchen::All(check))
        for (auto kind : {Enum_CF1_p::新菜品强引导, Enum_CF1_p::新菜品弱引导})
            for (const CF1* row : kitchen->Params(kind)) test(kitchen->tables + "CF1.json", row->id, "p4", row->p4);
});

} // namespace
