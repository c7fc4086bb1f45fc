// What the popups around a level show and sell.
#include "check/Check.h"
#include "config/game/CD0_GConfig.h"
#include "engine/files/Asset.h"
#include "level/display/GoalIcons.h"
#include "levelflow/boosters/Ym_Popup_ItemBuy.h"
#include "levelflow/widgets/Ym_Com_LevelProp.h"

namespace {

// Goes through the goods on sale and the goals of a level and reports what is missing for showing
// them. The first rule starts from the list that Ym_Popup_ItemBuy sells, the second from the
// members of the enums, so a new member is checked without a change here. Neither stops at a
// finding, so one run lists them all.
const CheckRule goods("Every item that is sold has its price, its texts and both pictures", [](Check& check) {
    const std::string table = "Assets/Kitchen/CD/Assets/CD0_GConfig.asset";
    auto& rows = check.Rows<CD0_GConfig>(table);
    for (const auto& goods : Ym_Popup_ItemBuy::Sold()) {
        const int item = int(goods.item);
        // The price row of an item carries the item's number as text in p1.
        auto prices = [&](const CD0_GConfig& row) { return row.k_enum == Enum_CD0_GConfig_k::道具价格 && row.p1 == std::to_string(item); };
        // With an empty table this stays quiet, instead of blaming each item for it.
        if (!rows.empty() && std::ranges::none_of(rows, prices)) check.Say(table, fmt::format("item {} is sold, but has no price", item));
        for (int text : {goods.title, goods.text})
            if (!check.Texts().contains(text)) check.Say("texts", fmt::format("item {} is sold with the missing text {}", item, text));
        for (int count : {1, 3})
            if (!Assets::Exists(goods.Icon(count))) check.Say(goods.Icon(count), "an item is sold with this picture, which is missing");
    }
});

const CheckRule goals("Every mode, target and condition has its icon and its tip", [](Check& check) {
    // The address is built only from a name that isn't empty; a goal without an icon name is
    // reported at once.
    auto needs = [&](auto goal, std::string_view icon) {
        if (icon.empty() || !Assets::Exists(GetGoalIconAddress(icon))) check.Say("goals", fmt::format("{} has no icon", TextOf(goal)));
        if (!check.Texts().contains(Ym_Com_LevelProp::TipOf(goal))) check.Say("goals", fmt::format("{} has no tip", TextOf(goal)));
    };
    for (auto [number, name] : MembersOf(Enum_CF2_1_m{})) needs(Enum_CF2_1_m(number), GetModeIconName(Enum_CF2_1_m(number)));
    for (auto [number, name] : MembersOf(Enum_CF2_1_t{})) needs(Enum_CF2_1_t(number), GetTargetIconName(Enum_CF2_1_t(number)));
    // The member for no condition and those from 随机一个 on are left out, so neither icon nor tip is
    // asked of them.
    for (auto [number, name] : MembersOf(Enum_CF2_1_lc{}))
        if (auto condition = Enum_CF2_1_lc(number); condition != Enum_CF2_1_lc::无 && condition < Enum_CF2_1_lc::随机一个)
            needs(condition, GetConditionIconName(condition));
});

} // namespace
