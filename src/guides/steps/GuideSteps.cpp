#include "guides/steps/GuideSteps.h"

#include "foundation/tables/Enum_CD0_GConfig.h"

#include <algorithm>

namespace {

using enum GuideStep::Act;
using Aim = GuideStep::Aim;
using Moment = GuideStep::Moment;
using Target = GuideStep::Target;
using Trigger = GuideStep::Trigger;
using Item = Enum_CD0_GConfig_data;

constexpr bool Once = true;
constexpr int Cookware = 109101, DoubleIncome = 109102, InstantCook = 109103, AutoServe = 109104;
constexpr int Candy = int(Item::糖果), Cake = int(Item::小蛋糕), Wand = int(Item::魔法棒);

constexpr Trigger Start(int kitchen, int level, int star = 1) { return {Moment::LevelStart, {1, kitchen, level, star}}; }
constexpr Trigger Before(int kitchen, int level, int star = 1, bool once = false) {
    return {Moment::LevelPopup, {1, kitchen, level, star}, once};
}
constexpr Trigger Upgrading(int level, int upgrade, bool once = false) { return {Moment::UpgradePopup, {1, 1, level}, once, upgrade}; }

constexpr Target Device(int id) { return {.aim = Aim::Device, .id = id, .autoSize = true}; }
constexpr Target Food(int id) { return {.aim = Aim::Food, .id = id, .autoSize = true}; }
constexpr Target Path(std::string_view path, float size = 180) {
    return {.aim = Aim::Path, .size = size, .path = path, .missing = "找不到引导配置数据target_icon:{0}"};
}
constexpr Target Sized(Aim aim, float size, int id = 0) { return {aim, id, size}; }
constexpr Target Plain(Target target) { return target.plain = true, target; }
constexpr Target IfThere(Target target) { return target.mayMiss = true, target; }
constexpr Target Missed(Target target, std::string_view text) { return target.missing = text, target; }

constexpr Target Goal = Path("fight_ui/topbar/ani/ProgressBarG/iconAni/target_icon");
constexpr Target GoalCount = Path("fight_ui/topbar/ani/ProgressBarG/num_text");
constexpr Target DayLeft = Missed(Path("fight_ui/topbar/ani/mode/text"), "找不到人数组件");
constexpr Target Forbidden = Path("fight_ui/topbar/ani/condition_icon");
constexpr Target Countdown = Missed(Path("fight_ui/topbar/ani/commbo/proobj/time_bg", 120), "找不到time_bg");
constexpr Target Like = Missed(Path("fight_ui/OrderList/Order02/order/PatienceBar/heart_icon"), "找不到引导配置数据heart_icon:{0}");
constexpr Target Patience2 = Missed(Path("fight_ui/OrderList/Order02/order/PatienceBar", 220), "找不到引导配置数据PatienceBar:{0}");
constexpr Target Patience3 = Missed(Path("fight_ui/OrderList/Order03/order/PatienceBar", 220), Patience2.missing);
constexpr Target Detail = {.aim = Aim::UpgradeDetail, .autoSize = true, .rounded = true};
constexpr Target Given = Sized(Aim::Given, 180), OfferItem = Sized(Aim::OfferItem, 260), OfferButton = Sized(Aim::OfferButton, 260);
constexpr Target GivenFood = Missed(Given, "找不到Ym_Food"), GivenCustomer = Missed(Sized(Aim::Given, 220), "找不到Ym_Customer");

} // namespace

const std::vector<GuideStep>& GuideStep::All() {
    // clang-format off
    static const std::vector<GuideStep> steps = {
        // ---- Sunrise Pancakes: the first pancake
        {.id = 10, .when = Start(1, 1), .next = 11},
        {.id = 11, .targets = {Sized(Aim::Device, 260, 3040)}, .after = {{TapSlot}}, .next = 20},
        {.id = 20, .before = {{SpeedUp, 3020, 3}, {SpeedUp, 3010, 10}}, .targets = {Device(3020)}, .waitsFor = 4030, .next = 30},
        {.id = 30, .targets = {Food(4030)}, .after = {{TapSlot}, {ResumeLevel}}, .next = 40},
        {.id = 40, .wait = 100, .targets = {Food(4050)}, .after = {{TapSlot}}, .next = 50},
        {.id = 50, .targets = {Food(4010)}, .after = {{TapSlot}}, .next = 60},
        {.id = 60, .targets = {Missed(Goal, "找不到targeticon")}},
        // cream
        {.id = 62, .when = Before(1, 2, 1, Once), .targets = {Sized(Aim::PlayButton, 260)}, .after = {{PressPlay}}},
        {.id = 70, .when = Start(1, 2), .targets = {Device(3040)}, .after = {{TapSlot}}, .next = 80},
        {.id = 80, .before = {{SpeedUp, 3020, 3}, {SpeedUp, 3010, 10}}, .targets = {Device(3020)}, .waitsFor = 4030, .next = 82},
        {.id = 82, .targets = {Food(4030)}, .after = {{TapSlot}}, .next = 90},
        {.id = 90, .targets = {Device(3070)}, .after = {{TapSlot}}, .next = 100},
        {.id = 100, .targets = {Food(4120)}, .after = {{TapSlot}}, .next = 110},
        {.id = 110, .targets = {DayLeft}},
        // upgrades: griddle, plates, batter
        {.id = 150, .when = Before(1, 5, 1, Once), .targets = {Sized(Aim::UpgradeButton, 260)}, .after = {{PressUpgrade}}},
        {.id = 160, .when = Upgrading(5, 30, Once), .wait = 50, .before = {{SelectRow, 30}}, .targets = {Plain(Detail)}, .next = 162},
        {.id = 162, .wait = 100, .targets = {Sized(Aim::UpgradeCost, 260)}, .after = {{Upgrade}}, .next = 170},
        {.id = 170, .when = Upgrading(5, 40), .targets = {Sized(Aim::UpgradeRow, 260, 40)}, .after = {{SelectRow, 40}}, .next = 180},
        {.id = 180, .wait = 100, .targets = {Sized(Aim::UpgradeCost, 260)}, .after = {{Upgrade}}},
        {.id = 210, .when = Start(1, 5), .targets = {Goal}},
        {.id = 220, .when = Before(1, 6, 1, Once), .targets = {Sized(Aim::UpgradeButton, 260)}, .after = {{PressUpgrade}}},
        {.id = 221, .when = Upgrading(6, 50), .wait = 100, .before = {{SelectRow, 50}}, .targets = {Detail}, .next = 223},
        {.id = 223, .wait = 100, .targets = {Sized(Aim::UpgradeCost, 280)}, .after = {{Upgrade}}},
        // time and likes
        {.id = 230, .when = Start(1, 6), .targets = {DayLeft}},
        {.id = 240, .when = Start(1, 7), .targets = {Goal}, .next = 250},
        {.id = 250, .targets = {Like}},
        // burning and throwing away
        {.id = 260, .when = Start(1, 9), .before = {{SetToBurn}}, .targets = {Food(4030)}, .waitsFor = 4040, .next = 270},
        {.id = 270, .targets = {Food(4040)}, .doubleTap = true, .after = {{Discard}}, .next = 280},
        {.id = 280, .targets = {Food(4120)}, .doubleTap = true, .after = {{Discard}}},
        // a combo, and the key at the second star
        {.id = 290, .when = Start(1, 11), .next = 300},
        {.id = 300, .targets = {Countdown}, .next = 310},
        {.id = 310, .wait = 100, .targets = {Food(4050), IfThere(Countdown)}, .after = {{TapSlot}, {ResumeLevel}}, .next = 320},
        {.id = 320, .wait = 200, .targets = {Sized(Aim::Food, 180, 4120), IfThere(Countdown)}, .after = {{TapSlot}}, .next = 330},
        {.id = 330, .wait = 200, .targets = {Sized(Aim::Food, 180, 4010), IfThere(Countdown)}, .after = {{TapSlot}}, .next = 340},
        {.id = 340, .targets = {Countdown}},
        {.id = 350, .when = {Moment::WinPopup, {1, 1, 11}}, .targets = {Sized(Aim::ComboCoins, 320)}},
        {.id = 370, .when = Before(1, 11, 2, Once), .targets = {Sized(Aim::StarKey, 180)}, .next = 380},
        {.id = 380, .targets = {Sized(Aim::PlayButton, 180)}, .after = {{PressPlay}}},
        // what a level forbids
        {.id = 390, .when = Before(1, 13), .before = {{GrantBooster, Cookware}}, .targets = {Sized(Aim::Booster, 180, Cookware)}, .after = {{SelectBooster, Cookware}}},
        {.id = 400, .when = Start(1, 13), .targets = {Forbidden}},
        {.id = 420, .when = Start(1, 15), .targets = {Forbidden}},

        // ---- Burger Junction: the first burger
        {.id = 450, .when = Start(2, 1), .targets = {Device(3100)}, .after = {{TapSlot}}, .next = 460},
        {.id = 460, .wait = 100, .before = {{SpeedUp, 0, 3}, {SpeedUp, 3010, 10}}, .targets = {Food(4040)}, .waitsFor = 4041, .next = 470},
        {.id = 470, .targets = {Food(4041)}, .after = {{TapSlot}}, .next = 480},
        {.id = 480, .targets = {Device(3110)}, .after = {{TapSlot}}, .next = 490},
        {.id = 490, .targets = {Food(4047)}, .after = {{TapSlot}}, .next = 500},
        {.id = 500, .targets = {Food(4010)}, .after = {{TapSlot}}},
        // items and boosters, each with a free try
        {.id = 510, .when = Start(2, 4), .before = {{FreeItem, Candy}}, .targets = {Patience2}, .after = {{ResumeLevel}}, .next = 520},
        {.id = 520, .before = {{FreeItem, Candy}}, .targets = {Sized(Aim::Item, 150, Candy)}, .after = {{UseItem, Candy}}},
        {.id = 540, .when = Before(2, 6), .before = {{GrantBooster, InstantCook}}, .targets = {Sized(Aim::Booster, 180, InstantCook)}, .after = {{SelectBooster, InstantCook}}},
        {.id = 542, .when = Start(2, 6, 3), .targets = {Forbidden}},
        {.id = 560, .when = Start(2, 9), .before = {{FreeItem, Cake}}, .targets = {Plain(Patience2), Patience3}, .next = 570},
        {.id = 570, .before = {{FreeItem, Cake}}, .targets = {Sized(Aim::Item, 150, Cake)}, .after = {{UseItem, Cake}}},
        {.id = 580, .when = Before(2, 13), .before = {{GrantBooster, DoubleIncome}}, .targets = {Sized(Aim::Booster, 180, DoubleIncome)}, .after = {{SelectBooster, DoubleIncome}}},
        {.id = 640, .when = Start(2, 19), .before = {{FreeItem, Wand}}, .targets = {Patience2}, .next = 650},
        {.id = 650, .before = {{FreeItem, Wand}}, .targets = {Sized(Aim::Item, 150, Wand)}, .after = {{UseItem, Wand}}},
        {.id = 660, .when = Before(2, 23), .before = {{GrantBooster, AutoServe}}, .targets = {Sized(Aim::Booster, 180, AutoServe)}, .after = {{SelectBooster, AutoServe}}},

        // ---- the first mistake: thrown away, burnt, an angry customer; and its free continue
        {.id = 700, .targets = {GivenFood}, .next = 710},
        {.id = 710, .targets = {Forbidden}},
        {.id = 720, .before = {{FreeContinue}}, .targets = {OfferItem}, .next = 722},
        {.id = 722, .before = {{FreeContinue}}, .targets = {OfferButton}, .after = {{PressUse}}},
        {.id = 730, .targets = {GivenFood}, .next = 740},
        {.id = 740, .targets = {Forbidden}},
        {.id = 750, .before = {{FreeContinue}}, .targets = {OfferItem}, .next = 752},
        {.id = 752, .before = {{FreeContinue}}, .targets = {OfferButton}, .after = {{PressUse}}},
        {.id = 760, .targets = {GivenCustomer, Path(Forbidden.path, 80)}, .next = 770},
        {.id = 770, .targets = {Forbidden}},
        {.id = 780, .before = {{FreeContinue}}, .targets = {OfferItem}, .next = 782},
        {.id = 782, .before = {{FreeContinue}}, .targets = {OfferButton}, .after = {{PressUse}}},
        // customers or time have run out
        {.id = 790, .targets = {GoalCount}, .after = {{OpenOffer}}},
        {.id = 800, .before = {{FreeContinue}}, .targets = {OfferItem}, .next = 802},
        {.id = 802, .before = {{FreeContinue}}, .targets = {OfferButton}, .after = {{PressUse}}},
        {.id = 810, .targets = {Goal}, .after = {{OpenOffer}}},
        {.id = 820, .before = {{FreeContinue}}, .targets = {OfferItem}, .next = 822},
        {.id = 822, .before = {{FreeContinue}}, .targets = {OfferButton}, .after = {{PressUse}}},
        // the first burnt food
        {.id = 830, .targets = {GivenFood}, .doubleTap = true, .after = {{Discard}}},
        // tips after a loss
        {.id = 832, .targets = {Sized(Aim::Given, 220)}, .after = {{PressGiven}}},
        {.id = 840, .targets = {Given}, .after = {{PressGiven}}},
        {.id = 850, .targets = {Given}, .after = {{PressGiven}}},
        {.id = 860, .targets = {Given}, .after = {{PressGiven}}},
        {.id = 862, .targets = {Given}, .after = {{PressGiven}}},
        // later mistakes
        {.id = 880, .targets = {GivenFood}},
        {.id = 890, .targets = {GivenFood}},
        {.id = 900, .targets = {GivenCustomer}},
    };
    // clang-format on
    return steps;
}

const GuideStep* GuideStep::Find(int id) {
    auto found = std::ranges::find(All(), id, &GuideStep::id);
    return found == All().end() ? nullptr : &*found;
}
