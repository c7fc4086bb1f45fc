// The Season: its themes, their gift boxes, spots and packs.
#include "activities/frame/EventCompletePopup.h"
#include "activities/scenes/popups/SceneEntryPopup.h"
#include "activities/season/decoration/KitchenDecorationItem.h"
#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "check/Kitchen.h"
#include "check/Templates.h"
#include "config/game/CD0_GConfig.h"
#include "economy/shop/ShopDataConfig.h"
#include "foundation/core/Lists.h"

namespace {

// The parts of one declaration are initialised from left to right, so tables must stay in front of
// the paths that are built from it.
const std::string tables = "Assets/Kitchen/CD/Assets/", popups = tables + "PopupDataConfig.asset", windows = tables + "PopupWindows.asset",
                  gifts = tables + "SeasonActivityRewardConfig.asset", fixes = tables + "DecorationConfig.asset",
                  products = tables + "ShopDataConfig.asset", parameters = tables + "CD0_GConfig.asset";

// Finds the first row whose column has the value, or null. The pointer leads into the table
// itself, so nothing is copied and the caller doesn't own it.
template <class Row, class Column, class Value>
const Row* RowWith(Check& check, const std::string& table, Column Row::* column, const Value& value) {
    const auto& rows = check.Rows<Row>(table);
    const auto found = std::ranges::find(rows, value, column);
    return found == rows.end() ? nullptr : &*found;
}

// Themes without a popup row are skipped silently. A return inside the call ends the work on that
// theme only, and the next one still gets its turn.
template <class Call>
void ForEachTheme(Check& check, Call call) { // that has a row
    for (const SeasonTheme& theme : SeasonThemes)
        if (const auto* row = RowWith(check, popups, &PopupColumns::resourceName, theme.name)) call(theme, *row);
}

// Takes the score of the theme's last row in the table, not the highest one. The two are the same
// as long as the scores rise, which the rule about levels checks. Without boxes it is 0.
int LastScore(Check& check, const SeasonTheme& theme) {
    int score = 0;
    for (const auto& gift : check.Rows<SeasonActivityRewardConfig>(gifts))
        if (gift.activityName == theme.name) score = gift.score;
    return score;
}

// An empty list of months means the whole year. A month that can't be read becomes 0 and stays in
// the list, so a misspelt entry isn't mistaken for an empty list.
std::vector<int> MonthsOf(const PopupWindow& window) {
    std::vector<int> months;
    for (const std::string& month : ReadNames(window.months)) months.push_back(ReadNumber(month).value_or(0));
    return months.empty() ? std::vector{1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12} : months;
}

const CheckRule calendar("A season has its days to itself, and its pack on the same days", [](Check& check) {
    // The pairs of month and day that earlier themes have claimed, shared by all the calls below.
    std::set<std::pair<int, int>> taken;
    ForEachTheme(check, [&](const SeasonTheme& theme, const PopupColumns& row) {
        if (row.FloatPosition_enum != FloatPosition::Bottom) check.Say(popups, row.id, "FloatPosition", "a season stands at the bottom");
        const auto* window = RowWith(check, windows, &PopupWindow::id, row.id);
        // Without a window there is nothing to compare, so the pack isn't looked at either.
        if (!window) return check.Say(popups, row.id, "", "a season needs its days in PopupWindows");
        bool overlaps = false;
        // Inserting fails if the pair is there already. With one season on the 1st to 15th of
        // month 3 and another on the 10th to 20th, the first clash is (3, 10). The loop goes on
        // after a clash, so all days are claimed and a later season is still compared with them;
        // the flag keeps it to one message.
        for (int month : MonthsOf(*window))
            for (int day = window->first; day <= window->last; ++day) overlaps |= !taken.emplace(month, day).second;
        if (overlaps) check.Say(windows, row.id, "months", "another season runs on these days");

        const auto* pack = RowWith(check, popups, &PopupColumns::resourceName, std::string(theme.name) + "DoublePack");
        if (!pack) return check.Say(popups, row.id, "", "the season has no row for its pack");
        if (pack->FloatPosition_enum != FloatPosition::Right) check.Say(popups, pack->id, "FloatPosition", "a pack stands on the right");
        const auto* days = RowWith(check, windows, &PopupWindow::id, pack->id);
        // The months are compared as they are written, not as MonthsOf reads them: the same months
        // in another order count as different.
        if (!days || std::tie(days->months, days->first, days->last) != std::tie(window->months, window->first, window->last))
            check.Say(windows, pack->id, "", "a pack has the days of its season");
    });
});

// The four packs are looked up by id and must have a product id that begins with PackProducts. A
// missing pack gets the same message as a wrong id, while an empty product table is passed over.
const CheckRule packs("A season's packs can be bought again in the next", [](Check& check) {
    using Data = SeasonActivityDataManager;
    for (int id : {Data::LowPacks[0], Data::LowPacks[1], Data::HighPacks[0], Data::HighPacks[1]}) {
        const auto* pack = RowWith(check, products, &ShopDataConfig::id, id);
        if (!check.Rows<ShopDataConfig>(products).empty() && !(pack && pack->product_id_internal.starts_with(Data::PackProducts)))
            check.Say(products, id, "product_id_internal", fmt::format("it must begin with {}", Data::PackProducts));
    }
});

// The score of a theme's last box is taken as the number of its last normal level, and the
// kitchen's tables are then measured against it. The loop over the boxes therefore has to come
// first.
const CheckRule levels("A season's boxes rise to its last normal level, and endless ones follow", [](Check& check) {
    ForEachTheme(check, [&](const SeasonTheme& theme, const PopupColumns& row) {
        int last = 0, place = 0;
        for (const auto& gift : check.Rows<SeasonActivityRewardConfig>(gifts)) {
            if (gift.activityName != theme.name) continue;
            // exchange stores the new score and returns the one before, so each box is compared
            // with its neighbour. With 5, 8, 8 the third is reported. Since last begins at 0, the
            // first score must be at least 1.
            if (gift.score <= std::exchange(last, gift.score))
                check.Say(gifts, gift.id, "score", "it must be above that of the box before");
            // Places count from 1 in the order of the table, so a theme's rows must stand there in
            // the order of the bar.
            if (gift.index != ++place) check.Say(gifts, gift.id, "index", fmt::format("it is box {} on the bar", place));
        }
        if (!place) check.Say(popups, row.id, "", "the season has no gift boxes");

        // Only the kitchen's number in p2 is compared here; the world in p1 isn't.
        auto lists = [&](const CD0_GConfig& listed) {
            return listed.k_enum == Enum_CD0_GConfig_k::当前开放的季节活动餐厅_世界ID1_餐厅ID2 && listed.p2_vint == theme.kitchen;
        };
        if (std::ranges::none_of(check.Rows<CD0_GConfig>(parameters), lists))
            check.Say(parameters, fmt::format("the kitchen {} of {} isn't listed", theme.kitchen, theme.name));
        for (auto& k : Kitchen::All(check)) {
            if (k->type != LevelType::Season || k->number != theme.kitchen) continue;
            for (int level = 1; level <= last; ++level)
                if (!k->levels.contains({level, 1})) k->Say("CF2_1", "", "lv", fmt::format("it has no level {}", level));
            // With 20 as the last normal level, level 7 must have the id 7, and level 21 may have
            // any id from 21 on. Otherwise the id of an endless level could be that of a normal
            // one.
            for (auto& [at, level] : k->levels)
                if (level->lv <= last ? level->id != level->lv : level->id <= last)
                    k->Say("CF2_1", level->id, "id", "a normal level's id is its number, and endless ones have higher ids");
            // The keys are sorted by level number first, so the last key holds the highest level,
            // and it must lie beyond the last box.
            if (k->levels.empty() || k->levels.rbegin()->first.first <= last) k->Say("CF2_1", "", "lv", "it has no endless level");
        }
    });
});

// Follows a fix back through the fixes it depends on: the one it refers to and, unless it is a
// mess itself, the mess of its spot. steps falls by one with each link. The caller begins with the
// number of rows, and a chain longer than that must repeat a row, so a circle ends as unreachable
// instead of recursing for ever.
bool Reachable(Check& check, const DecorationConfig& fix, std::size_t steps) {
    // A row that exists must belong to the same theme and be reachable itself. One that doesn't
    // exist is a failure only if it is needed.
    auto reaches = [&](int id, bool needed) {
        const auto* before = RowWith(check, fixes, &DecorationConfig::id, id);
        return before ? steps && before->activityName == fix.activityName && Reachable(check, *before, steps - 1) : !needed;
    };
    // The reference is passed a second time as the flag: 0 means that nothing has to come before,
    // any other number needs its row. The mess isn't needed, so a spot without one is fine.
    return reaches(fix.ref_decorationId, fix.ref_decorationId) && (fix.IsDefault() || reaches(fix.MessOf(fix.decorateTypeID), false));
}

// Goes through the fixes of all themes in one pass, then adds up the stars for each theme. The
// numbers of spots and the names of guests have to be unique across themes, not just within one.
const CheckRule spots("The fixes of a theme can all be done, and cost as many stars as it has levels", [](Check& check) {
    const auto& rows = check.Rows<DecorationConfig>(fixes);
    std::vector<std::string> guests;
    for (const DecorationConfig& fix : rows) {
        // The first row with a spot's number sets the theme and type for all others with that
        // number. The lookup can't fail, as it finds fix itself at the latest.
        const auto& first = *RowWith(check, fixes, &DecorationConfig::decorateTypeID, fix.decorateTypeID);
        if (first.activityName != fix.activityName || first.decorateType != fix.decorateType)
            check.Say(fixes, fix.id, "decorateTypeID", "another spot has this number");
        if (fix.IsDefault() && fix.id != fix.MessOf(fix.decorateTypeID))
            check.Say(fixes, fix.id, "id", "a mess is its spot's number × 100");
        // Both rows lie in the same table, so the lower address is the earlier row. Of several
        // fixes for one spot, messes aside, the first passes and each later one is reported.
        auto rival = [&](auto& other) { return &other < &fix && other.decorateTypeID == fix.decorateTypeID && !other.IsDefault(); };
        if (!Reachable(check, fix, rows.size()) || (!fix.IsDefault() && std::ranges::any_of(rows, rival)))
            check.Say(fixes, fix.id, "", "no sign would ever offer it");
        for (const std::string& guest : ReadNames(fix.ref_role)) {
            // One name contained in another is enough for a complaint, whichever is longer: "Ann"
            // and "Anna" clash, and so does a name used twice. The guest is added only after the
            // loop, or it would clash with itself.
            for (const std::string& other : guests)
                if (guest.find(other) != guest.npos || other.find(guest) != other.npos)
                    check.Say(fixes, fix.id, "ref_role", fmt::format("{} can't be told from {}", guest, other));
            guests.push_back(guest);
        }
    }
    ForEachTheme(check, [&](const SeasonTheme& theme, const PopupColumns&) {
        int cost = 0;
        for (const DecorationConfig& fix : rows) cost += fix.activityName == theme.name ? fix.costStar : 0;
        // The last box's score is also the number of the last normal level, so equal sums mean one
        // star for each level. A cost of 0 is passed over, so a theme without fixes isn't
        // reported.
        if (cost && cost != LastScore(check, theme))
            check.Say(fixes, fmt::format("the fixes of {} cost {} stars, its last box {}", theme.name, cost, LastScore(check, theme)));
    });
});

// Reports the paths that Class misses and hands the template back, so that callers can ask for
// more in it. It is null if the template couldn't be loaded.
template <class Class>
Ref<Template> Fits(Check& check, const std::string& key) {
    Ref<Template> made = LoadTemplate(check, key);
    if (made)
        for (const std::string& path : Ref<Class>(new Class)->LostPaths(made->Root()))
            check.Say(key, fmt::format("it misses \"{}\"", path));
    return made;
}

const CheckRule templates("A season has all its templates", CheckRule::Slow, [](Check& check) {
    ForEachTheme(check, [&](const SeasonTheme& theme, const PopupColumns&) {
        auto key = [&](std::string_view file) { return SeasonTheme::Key(theme.name, file); };
        // Fits asks for the paths that SceneEntryPopup names. This further one is asked of a
        // season's card only, not of the cards of other scene events.
        if (auto card = Fits<SceneEntryPopup>(check, key("MainPopup")); card && !card->Root().Find("Bg/trailer"))
            check.Say(key("MainPopup"), "it misses \"Bg/trailer\"");
        Fits<EventCompletePopup>(check, key("Complete"));
        // These two are only loaded; the result is dropped and no paths are asked for.
        for (const std::string& other : {key("DoublePackPopup"), key("DoublePackFloatItem")}) LoadTemplate(check, other);
        const Ref<Template> scene = Fits<SeasonActivityMapScene>(check, key("SceneSeason"));

        for (const DecorationConfig& fix : check.Rows<DecorationConfig>(fixes)) {
            // Without the scene the looks of the fixes aren't checked either, so one missing scene
            // doesn't bring a message for each fix.
            if (fix.activityName != theme.name || !scene) continue;
            const std::string look = DecorationManager::TemplateKey(theme.name, fix.decorateType, fix.id);
            if (auto made = LoadTemplate(check, look); made && !made->Root().Find("ani")) check.Say(look, "it misses \"ani\"");
            // Each fix needs its node in the scene, and each of its guests one too. A fix of type
            // "sofa" with the guest "Ann" asks for Scene/Map/decoration/sofa/fix_node and
            // Scene/Map/roleContainer/Ann.
            std::vector<std::string> paths = {"decoration/" + fix.decorateType + "/fix_node"};
            for (const std::string& guest : ReadNames(fix.ref_role)) paths.push_back("roleContainer/" + guest);
            for (const std::string& path : paths)
                if (!scene->Root().Find("Scene/Map/" + path)) check.Say(key("SceneSeason"), fmt::format("it misses \"{}\"", path));
        }
    });
});

} // namespace
