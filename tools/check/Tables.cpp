// Tables: they read, their rows have keys of their own, and what a column points to is there.
#include "activities/candyworkshop/CDFRewardConfig.h"
#include "activities/chefspass/GoldenTicketRewardConfig.h"
#include "activities/drinkmixer/DrinkMixerConfig.h"
#include "activities/leaderboard/board/CDRank.h"
#include "activities/leaderboard/RankingRewardConfig.h"
#include "activities/season/decoration/DecorationConfig.h"
#include "activities/season/SeasonActivityRewardConfig.h"
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "activities/treasurehunt/TreasureHuntTypeConfig.h"
#include "activities/winstreak/WinStreakConfig.h"
#include "activities/yacht/YachtRewardConfig.h"
#include "check/Check.h"
#include "check/Kitchen.h"
#include "config/game/AddressableAssetManager.h"
#include "config/game/AvatarConfig.h"
#include "config/game/CD0_GConfig.h"
#include "config/game/CD19_Statistics.h"
#include "config/game/CD2_1_Guide.h"
#include "config/game/CD2_2.h"
#include "config/game/CDRN.h"
#include "config/game/NotificationConfig.h"
#include "config/game/ZraProConfig.h"
#include "config/kitchen/ScriptStep.h"
#include "config/levels/CF0_6.h"
#include "config/levels/CF0_7.h"
#include "config/levels/CF0_8.h"
#include "config/levels/CF0_9.h"
#include "config/map/MapKitchenConfig.h"
#include "config/map/MapLevelConfig.h"
#include "config/map/MapStageConfig.h"
#include "config/map/MapWorldConfig.h"
#include "config/rewards/DailyAwardConfig.h"
#include "config/rewards/DailyTaskConfig.h"
#include "config/rewards/EndlessPartyRewardConfig.h"
#include "config/rewards/GoldenTicketActivityConfig.h"
#include "config/rewards/NoviceAwardConfig.h"
#include "config/rewards/WheelRewardConfig.h"
#include "economy/ads/RewardAdsDataConfig.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/offers/strategy/YmGiftConfig.h"
#include "economy/offers/weekendbasket/PermanentPackConfig.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/files/Asset.h"
#include "engine/files/Json.h"
#include "foundation/core/Lists.h"
#include "guides/overlay/YmGuideScriptData.h"
#include "ui/sound/CD11_Sounds.h"

#include <nlohmann/json.hpp>

namespace {

// Every table has a line here: where it lies, what a row is, and the columns that tell its rows apart.
struct CheckedTable {
    // A path or a pattern: Global and Shared give a finished path, while Kitchens and Worlds leave
    // {0} and {1} in it, which Check::Find matches to each folder's numbers.
    std::string key;
    // Points at the one description that TypeOf<Row>() hands out by reference, so the list never
    // copies or owns it.
    const FieldType* row;
    // These columns count together: with {"id", "lv"} the rows 5/1 and 5/2 are two rows, and a
    // second 5/1 is reported. An empty list lets rows repeat.
    std::vector<std::string_view> unique;
};

template <class Row>
CheckedTable Global(std::string_view name, std::vector<std::string_view> unique) {
    return {fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name), &TypeOf<Row>(), unique};
}
template <class Row>
CheckedTable Shared(std::string_view name, std::vector<std::string_view> unique) {
    return {fmt::format("Assets/Kitchen/KitchenFight/CD/{}.json", name), &TypeOf<Row>(), unique};
}
template <class Row>
CheckedTable Kitchens(std::string_view name, std::vector<std::string_view> unique) {
    // Doubled braces come out of fmt::format as single ones, so "CF4" gives
    // "Assets/Kitchen/KitchenFight_{0}_{1}/CD/CF4.json", still a pattern. With single braces,
    // format would take them for arguments of its own.
    return {fmt::format("Assets/Kitchen/KitchenFight_{{0}}_{{1}}/CD/{}.json", name), &TypeOf<Row>(), unique};
}
template <class Row>
CheckedTable Worlds(std::string_view name, std::vector<std::string_view> unique) {
    // As for kitchens, but with one number to fill in, that of the world.
    return {fmt::format("Assets/Kitchen/GameMap/world_{{0}}/CD/{}.json", name), &TypeOf<Row>(), unique};
}

const std::vector<CheckedTable>& Tables() {
    // Built at the first call and kept until the program ends, so both rules below read the same
    // list and may hold references into it. A row type and its file may have different names, as
    // with PopupColumns and "PopupDataConfig", so the type is given apart from the name.
    static const std::vector<CheckedTable> tables = {
        Global<AvatarConfig>("AvatarConfig", {"id"}),
        Global<CD0_GConfig>("CD0_GConfig", {"id"}),
        Global<CD11_Sounds>("CD11_Sounds", {"gt"}),
        Global<CD19_Statistics>("CD19_Statistics", {"event_description"}),
        Global<CD2_1_Guide>("CD2_1_Guide", {"gt"}),
        Global<CDFRewardConfig>("CDFRewardConfig", {"id"}),
        Global<CDRank>("CDRank", {"id"}),
        Global<CDRankC>("CDRankC", {"id", "pt"}),
        Global<RankingRewardConfig>("RankingRewardConfig", {"id"}),
        Global<DailyAwardConfig>("DailyAwardConfig", {"dayIndex"}),
        Global<DailyTaskConfig>("DailyTaskConfig", {"id"}),
        Global<NoviceAwardConfig>("NoviceAwardConfig", {"id"}),
        Global<WheelRewardConfig>("WheelRewardConfig", {"id"}),
        Global<DrinkMixerConfig>("DrinkMixerConfig", {"level"}),
        Global<EndlessPartyRewardConfig>("EndlessPartyRewardConfig", {"id"}),
        Global<GoldenTicketActivityConfig>("GoldenTicketActivityConfig", {"id"}),
        Global<GoldenTicketFinalRewardConfig>("GoldenTicketFinalRewardConfig", {"id"}),
        Global<GoldenTicketRewardConfig>("GoldenTicketRewardConfig", {"id"}),
        Global<YmGuideScript_Data>("GuideData", {"gt"}),
        Global<MapKitchenConfig>("MapKitchenConfig", {"world", "kitchen"}),
        Global<MapWorldConfig>("MapWorldConfig", {"world_id"}),
        Global<NotificationConfig>("NotificationConfig", {"id"}),
        Global<RewardAdsDataConfig>("RewardAdsDataConfig", {"PositionType"}),
        Global<PermanentPackConfig>("PermanentPackConfig", {"id"}),
        {YmGiftConfig::Key, &TypeOf<YmGiftConfig>(), {"id"}},
        Global<PopupColumns>("PopupDataConfig", {"id"}),
        Global<PopupWindow>("PopupWindows", {"id"}),
        Global<SeasonActivityRewardConfig>("SeasonActivityRewardConfig", {"id"}),
        Global<DecorationConfig>("DecorationConfig", {"id"}),
        Global<ShopDataConfig>("ShopDataConfig", {"id"}),
        Global<TreasureHuntRewardConfig>("TreasureHuntRewardConfig", {"id"}),
        Global<TreasureHuntTypeConfig>("TreasureHuntTypeConfig", {"CardType"}),
        Global<WinStreakConfig>("WinStreakConfig", {"id"}),
        Global<YachtRewardConfig>("YachtRewardConfig", {"id"}),
        Global<ZraProConfig>("ZraProConfig", {"enumValue"}),
        {"Assets/Kitchen/CD/CDRN.json", &TypeOf<CDRN>(), {"n"}},
        Shared<CD2_2>("CD2_2", {}),
        Shared<CF0_6>("CF0_6", {"id"}),
        Shared<CF0_7>("CF0_7", {"id"}),
        Shared<CF0_8>("CF0_8", {"i1", "i2", "i3"}),
        Shared<CF0_9>("CF0_9", {"p1", "p2", "p3", "p4"}),
        Kitchens<CF1>("CF1", {"id"}),
        Kitchens<CF2_1>("CF2_1", {"id"}),
        Kitchens<CF2_2>("CF2_2", {}),
        Kitchens<CF3>("CF3", {"id", "lv"}),
        Kitchens<CF4>("CF4", {"id"}),
        Kitchens<CF5>("CF5", {"id"}),
        Kitchens<CF6>("CF6", {"id"}),
        Kitchens<CF9>("CF9", {"id"}),
        Kitchens<ScriptStep>("steps", {"id"}),
        Worlds<MapLevelConfig>("MapLevelConfig", {"level"}),
        Worlds<MapStageConfig>("MapStageConfig", {"id"}),
    };
    return tables;
}

// ---------------------------------------------------------------- what a column points to

struct Place {
    Check& check;
    // Held by reference, like the check: a Place is made for one call of CheckReference and must
    // not outlive the file entry that it was made from.
    const std::string& file;
    // Keeps the folder of the file and swaps the table: ".../KitchenFight_1_2/CD/CF5.json" with
    // "CF4.json" becomes ".../KitchenFight_1_2/CD/CF4.json". That way a kitchen's row is held
    // against the foods and devices of its own kitchen.
    std::string Beside(std::string_view table) const { return file.substr(0, file.rfind('/') + 1).append(table); }
};

template <class Row>
bool Has(const std::vector<Row>& rows, int id) {
    // One row with the id is enough. CF3 has several rows for an id, one for each lv, and
    // whichever comes first settles it.
    return std::ranges::any_of(rows, [&](const Row& row) { return row.id == id; });
}

bool Sounds(const Place& place, int id) {
    // Files that Kitchen::Waits holds back pass without a look at the sounds. For the others the
    // number is compared with gt_enum, since that column is the key of the sound table.
    return Kitchen::Waits(place.file) || std::ranges::any_of(place.check.Rows<CD11_Sounds>("Assets/Kitchen/CD/Assets/CD11_Sounds.asset"),
                                                             [&](const CD11_Sounds& row) { return int(row.gt_enum) == id; });
}

// Ids that `Describe` points out with .To("…"). In a text column they may be a list.
struct Reference {
    // Compared with Field::points, the word that a column's description gives to .To().
    std::string_view to;
    // What separates the ids when the column holds text.
    char between;
    // A plain function pointer, so the lambdas below can't capture a thing: all that they need
    // must come in through the Place.
    bool (*there)(const Place& place, int id);
};
// Foods and devices are sought in the tables beside the file, customers, avatars and sounds in one
// table for the whole game. Items have no table here: an item exists when its number has a name in
// the enum. A new kind of reference needs a line here, or columns that point to it go unchecked.
const Reference references[] = {
    {"text", ';', [](const Place& place, int id) { return place.check.Texts().contains(id); }},
    {"sound", ';', Sounds},
    {"food", ';', [](const Place& place, int id) { return Has(place.check.Rows<CF4>(place.Beside("CF4.json")), id); }},
    {"device", ';', [](const Place& place, int id) { return Has(place.check.Rows<CF3>(place.Beside("CF3.json")), id); }},
    {"customer", ';',
     [](const Place& place, int id) { return Has(place.check.Rows<CF0_6>("Assets/Kitchen/KitchenFight/CD/CF0_6.json"), id); }},
    {"avatar", ',',
     [](const Place& place, int id) { return Has(place.check.Rows<AvatarConfig>("Assets/Kitchen/CD/Assets/AvatarConfig.asset"), id); }},
    {"items", ',', [](const Place&, int id) { return !NameOf(Enum_CD0_GConfig_data(id)).empty(); }},
};

// Takes one cell, either a single number or a text with a list of ids, and reports each id that
// leads nowhere under the cell's file, row and column.
void CheckReference(const Place& place, const std::string& row, const Field& field, const Json& value) {
    auto reference = std::ranges::find(references, field.points, &Reference::to);
    // Words without a line in the list above are passed over in silence.
    if (reference == std::end(references)) return;
    auto say = [&](std::string text) { place.check.Say(place.file, row, field.name, std::move(text)); };
    // Zero and negative numbers mean that the cell points to nothing, so they aren't looked up.
    auto test = [&](int id) {
        if (id > 0 && !reference->there(place, id))
            say(fmt::format("there is no {} {}", field.points == "items" ? "item" : field.points, id));
    };
    // What isn't a number has to be a string from here on, because get<std::string>() throws for
    // other kinds of value.
    if (value.is_number()) return test(value.get<int>());

    // Ids already met in this cell, kept without their counts, so "12_1,12_5" is reported as 12
    // standing there twice.
    std::set<std::string> seen;
    std::istringstream list(value.get<std::string>());
    // An empty cell yields no parts, and a separator at the very end adds none: "3;4;" is read as
    // 3 and 4.
    for (std::string part; std::getline(list, part, reference->between);) {
        size_t line = part.find('_');
        // "12_3" is read as id 12, count 3. Without an underscore the count is 1 and the whole
        // part is the id, as substr then runs to the end.
        auto id = ReadNumber(part.substr(0, line)), count = ReadNumber(line == part.npos ? "1" : part.substr(line + 1));
        // A text column may hold words instead of ids. The first part that isn't a number settles
        // that for the whole cell, so the parts behind it aren't looked at either.
        if (field.points == "text" && !id) return; // it is shown as it is
        // The tests for a number come first, so *count is read when it is there. "12_0" is
        // reported, and so is "12_3" in a column that doesn't point to items, since counts belong
        // to items alone.
        if (!id || !count || *count < 1 || (line != part.npos && field.points != "items"))
            say(fmt::format("\"{}\" is no {}", part, field.points));
        else if (!seen.insert(part.substr(0, line)).second) say(fmt::format("{} stands there twice", *id));
        else test(*id);
    }
}

// Finds the files of each known table, reads them against their row type, then goes through the
// rows for repeated keys and for references that lead nowhere.
const CheckRule rows("Tables read, and no row comes twice", [](Check& check) {
    for (const CheckedTable& table : Tables()) {
        auto files = Check::Find(table.key);
        // The first folder is the one that the table's own key starts with, and it has been
        // searched already. The loop begins at 1 and puts the other folders in its place, keeping
        // the rest of the key, so their files are checked by the same rules.
        if (const auto folders = Kitchen::TableFolders(); table.key.starts_with(folders[0].first)) // events keep such tables too
            for (size_t i = 1; i < folders.size(); ++i)
                std::ranges::move(Check::Find(folders[i].first + table.key.substr(folders[0].first.size())), std::back_inserter(files));
        // CF9 and steps may be absent from every kitchen. For the other tables at least one file
        // must turn up.
        if (files.empty() && !table.key.ends_with("CF9.json") && !table.key.ends_with("steps.json"))
            check.Say(table.key, "there is no such table");
        for (auto& file : files) {
            const std::string& text = *check.Text(file.key);
            // Must come before Json::parse, which throws on broken text and would carry the error
            // out of the whole rule. A file that fails here isn't counted and its rows aren't
            // checked.
            if (!check.Readable(file.key, text, *table.row)) continue;
            Json json = Json::parse(text);
            check.Count("tables");
            check.Count("rows", int(json["data"].size()));
            // Begins anew with each file, so two kitchens may use the same id.
            std::set<std::string> seen;
            for (const Json& row : json["data"]) {
                // The row's first value names it in messages. An empty row has no front() to ask,
                // so it gets an empty name.
                std::string key, name = row.empty() ? "" : row.front().dump();
                // A column that the row leaves out counts as 0: with {"id", "pt"}, a row with id 3
                // and no pt gets the key "id 3 pt 0 " and collides with a row that writes pt 0.
                for (std::string_view column : table.unique)
                    key += fmt::format("{} {} ", column, row.contains(column) ? row[std::string(column)].dump() : "0");
                // Without key columns each key would be empty, and every row after the first would
                // be reported, hence the first test.
                if (!table.unique.empty() && !seen.insert(key).second) check.Say(file.key, name, "", fmt::format("{}comes twice", key));
                // Columns that the row leaves out are skipped, since row[...] needs the name to be
                // there.
                for (const Field& field : table.row->fields().List())
                    if (!field.points.empty() && row.contains(field.name))
                        CheckReference({check, file.key}, name, field, row[std::string(field.name)]);
            }
        }
    }
});

// Goes the other way round: each name from the asset manager is turned into a path just as Global
// does it, and that path must be in Tables(). Adding a table to the manager therefore calls for a
// line there too.
const CheckRule known("Each table that the game loads is checked", [](Check& check) {
    for (std::string_view name : AddressableAssetManager::Names()) {
        std::string key = fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name);
        if (std::ranges::find(Tables(), key, &CheckedTable::key) == Tables().end())
            check.Say(key, "the content check doesn't know what a row is");
    }
});

} // namespace
