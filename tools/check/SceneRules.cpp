// Events with a scene and levels of their own.
#include "activities/frame/EventCompletePopup.h"
#include "activities/frame/EventRules.h"
#include "activities/scenes/BorrowedKitchen.h"
#include "activities/scenes/popups/SceneEntryPopup.h"
#include "activities/scenes/popups/SceneLevelPopup.h"
#include "activities/scenes/popups/SceneLosePopup.h"
#include "activities/scenes/popups/SceneWinPopup.h"
#include "activities/scenes/SceneEvent.h"
#include "app/scenes/EventScene.h"
#include "check/Kitchen.h"
#include "check/Templates.h"
#include "config/game/CD0_GConfig.h"
#include "engine/scene/Template.h"
#include "levelflow/pause/Ym_Popup_LostItem.h"

namespace {

using Key = Enum_CD0_GConfig_k;
const std::string parameters = "Assets/Kitchen/CD/Assets/CD0_GConfig.asset", popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";

// The kitchens that an event plays in.
struct KitchenList {
    // The number that a listed kitchen's own type must have; where ownWorld is set, it is also the
    // world's number.
    LevelType type;
    Key key;
    // The number of the last level. CheckList looks up this one alone, under the key {levels, 1},
    // and takes a kitchen that has it as complete.
    int levels;
    BorrowedKitchen needed; // the code falls back to it
    bool ownWorld = false;  // its rows name the kitchen alone
    bool odd = false;       // only Sundays draw from it, and they take every second one
    // Hands each listed kitchen to CheckUpgraded, which wants all its devices and foods to begin
    // at level 3.
    bool upgraded = false;
    bool endless = false;
    bool dated = false; // its rows count down by their days of the month
};
// A needed kitchen is compared with what the rows yield, so under ownWorld its world has to be the
// number of the list's own type: {900, 1} is met by a row with p1 = 1 if LevelType::Yacht is 900.
// An empty needed has world 0, which CheckList takes as "no kitchen in particular, but at least
// one".
constexpr KitchenList lists[] = {
    {.type = LevelType::Yacht, .key = Key::当前开放的游艇活动餐厅_ID, .levels = 20, .needed = {900, 1}, .ownWorld = true},
    {.type = LevelType::Season, .key = Key::当前开放的季节活动餐厅_世界ID1_餐厅ID2, .levels = 20, .needed = {902, 1}, .dated = true},
    {.type = LevelType::DiningCar, .key = Key::当前开放的迷你餐车餐厅_世界ID1_餐厅ID2, .levels = 5, .needed = {}, .odd = true},
    {.type = LevelType::EndlessChallenge,
     .key = Key::当前开放的无尽挑战活动餐厅_世界ID1_餐厅ID2,
     .levels = 10,
     .needed = {1, 2},
     .upgraded = true,
     .endless = true},
};

// Looks up the starting level of each device and food in the kitchen's parameters. Having no row
// counts as a failure just like a wrong level, and where there are several rows the first decides.
void CheckUpgraded(Kitchen& k) {
    constexpr int Best = 3;
    auto test = [&](Enum_CF1_p kind, int id) {
        // The test for an empty list has to come first, since rows[0] may be read only when there
        // is a row.
        if (auto rows = k.Params(kind, id); rows.empty() || rows[0]->p2 != Best)
            k.Say("CF1", "", "", fmt::format("{} isn't at level {}", k.Name(id), Best));
    };
    for (auto& [id, device] : k.devices) test(Enum_CF1_p::初始设备等级, id);
    for (auto& [id, food] : k.foods) test(Enum_CF1_p::初始食物等级, id);
}

// Turns each row under the list's key into a world and a kitchen number, checks that kitchen, and
// then judges the list as a whole. The tests of one kitchen are a chain, so a row gets one
// complaint at most from here and CheckUpgraded runs only on a kitchen that has its last level.
void CheckList(Check& check, const KitchenList& list) {
    std::vector<BorrowedKitchen> listed;
    for (const CD0_GConfig& row : check.Rows<CD0_GConfig>(parameters)) {
        if (row.k_enum != list.key) continue;
        // A row with p1 = 902 and p2 = 1 means kitchen 1 of world 902. Under ownWorld p1 is the
        // kitchen and p2 isn't read.
        const BorrowedKitchen at = list.ownWorld ? BorrowedKitchen{int(list.type), row.p1_vint} : BorrowedKitchen{row.p1_vint, row.p2_vint};
        // It is noted before its tables are looked for, so a listed kitchen without tables still
        // counts for the fall-back and for the length of the list below.
        listed.push_back(at);
        auto& all = Kitchen::All(check);
        auto kitchen =
            std::ranges::find_if(all, [&](auto& k) { return k->type == list.type && BorrowedKitchen{k->world, k->number} == at; });
        if (kitchen == all.end()) check.Say(parameters, row.id, "p1", "the event has no tables for this kitchen");
        else if (!(*kitchen)->levels.contains({list.levels, 1}))
            (*kitchen)->Say("CF2_1", "", "lv", fmt::format("it needs {} levels", list.levels));
        else if (list.upgraded) CheckUpgraded(**kitchen);
    }
    // With a needed world that exact pair must be listed; with world 0 it is enough that the list
    // isn't empty.
    if (list.needed.world ? !std::ranges::count(listed, list.needed) : listed.empty())
        check.Say(parameters, fmt::format("the list {} lacks the kitchen that its event falls back to", int(list.key)));
    // Steps of two around 4 kitchens visit 0, 2, 0, 2 and miss the rest; around 5 they visit 0, 2,
    // 4, 1, 3. An empty list is even too, and is reported here as well as above.
    if (list.odd && listed.size() % 2 == 0) check.Say(parameters, fmt::format("Sundays never reach half of the list {}", int(list.key)));
}

// A list whose type has no SceneEvent is passed over. So is an empty parameter table, which would
// otherwise bring a complaint about the fall-back from every list.
const CheckRule kitchens("The kitchens that an event lists have its tables and all its levels", [](Check& check) {
    for (const KitchenList& list : lists)
        if (SceneEvent::Of(list.type) && !check.Rows<CD0_GConfig>(parameters).empty()) CheckList(check, list);
});

// Goes from the popup's row to the entry that serves it and on to the scene event, if it is one.
// Rows of other popups are skipped, and an event without an entry in lists has only its panel
// checked.
const CheckRule rows("The row of an event with a scene counts down, and stands in the bottom panel", [](Check& check) {
    for (const PopupColumns& row : check.Rows<PopupColumns>(popups)) {
        PopupEntry* entry = PopupEntry::Serving(row.resourceName);
        SceneEvent* event = entry ? entry->As<SceneEvent>() : nullptr;
        if (!event) continue;
        auto say = [&](std::string_view column, std::string text) { check.Say(popups, row.id, column, std::move(text)); };
        if (row.FloatPosition_enum != FloatPosition::Bottom)
            say("FloatPosition", "from another panel it would load one scene over another");
        auto list = std::ranges::find(lists, event->Is.type, &KitchenList::type);
        if (list == std::end(lists)) continue;
        // Dated lists are let off, because their rows count down by the days of the month and not
        // by this column.
        if (row.count_down < 1 && !list->dated) say("count_down", "without one its card closes at once");
        const RefreshCycle* cycle = RefreshCycle::Of(row.DisplayRefreshType_enum);
        // count_down is held against 24 for each day of the cycle: a cycle of 7 days needs at
        // least 168. With less, the event would end before the next cycle begins and leave a gap.
        const bool restarts = cycle && cycle->rule == RefreshCycle::Rule::Days && row.count_down >= 24 * cycle->days;
        // Anything in adt or weeksControl also counts against an endless event, whatever its
        // cycle. All these failures share one message, so look at the three columns together.
        if (list->endless && !(restarts && row.adt.empty() && !row.weeksControl))
            say("DisplayRefreshType", "it must start again without a gap: its end is announced only once");
    }
});

// Makes a dialog only to ask which of its paths the loaded template lacks; the Ref lets go of it
// after the loop. An empty key stands for a template that the event doesn't name and passes
// without a word.
template <class Dialog>
void Fits(Check& check, const std::string& key) {
    Ref<Template> made = key.empty() ? nullptr : LoadTemplate(check, key);
    if (!made) return;
    for (const std::string& path : Ref<Dialog>(new Dialog)->LostPaths(made->Root()))
        check.Say(key, fmt::format("{} misses \"{}\"", Dialog::ClassName, path));
}

// Takes every registered scene event, also one without an entry in lists. It loads each named
// template, which is why it is among the slow rules.
const CheckRule templates("An event with a scene has all its templates", CheckRule::Slow, [](Check& check) {
    for (SceneEvent* event : PopupEntry::All<SceneEvent>()) {
        const SceneEvent::Traits& is = event->Is;
        Fits<SceneEntryPopup>(check, is.card), Fits<EventRules>(check, is.rules), Fits<EventCompletePopup>(check, is.complete);
        Fits<SceneLevelPopup>(check, is.start), Fits<SceneLosePopup>(check, is.lose), Fits<SceneWinPopup>(check, is.win);
        Fits<Ym_Popup_LostItem>(check, is.warning);
        // These three are only looked up, not loaded. An empty key is allowed, a key without an
        // asset isn't.
        for (const std::string& key : {is.panel, is.kind.coin, is.kind.music})
            if (!key.empty() && !Assets::Exists(key)) check.Say("code", fmt::format("there is no {}", key));
        if (!EventScene::Of(is.type)) check.Say("code", fmt::format("{} has no scene", is.name));
    }
});

} // namespace
