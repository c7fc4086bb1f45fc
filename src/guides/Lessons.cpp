#include "guides/Lessons.h"

#include "guides/overlay/Ym_Guide.h"
#include "guides/steps/Ym_Guide_NewFood.h"
#include "guides/steps/Ym_GuideMap.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/customers/Ym_MonoCustomer.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/rules/Ym_Customer.h"
#include "levelflow/offers/Ym_Popup_Offer.h"
#include "levelflow/results/Ym_Popup_Win.h"
#include "levelflow/start/Ym_Popup_Level.h"
#include "userdata/player/GUserGuideData.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

using Cause = Enum_CF2_1_lc;
using Moment = GuideStep::Moment;

// Only a player's very first mistake is explained, and only one continue after a mistake is free.
struct Mistake {
    Cause cause;
    int explained, freeContinue, pointedAt;
};
constexpr Mistake mistakes[] = {{Cause::垃圾, 700, 720, 880}, {Cause::烤糊, 730, 750, 890}, {Cause::生气, 760, 780, 900}};
constexpr int OutOfCustomers = 790, FreeCustomers = 800, OutOfTime = 810, FreeTime = 820;
constexpr int FirstBurnt = 830, LastLevelOfFirstBurnt = 8;

constexpr int UpgradeTip = 832;
struct BoosterTip {
    int step, booster;
};
constexpr BoosterTip CookwareTip{840, 109101}, IncomeTip{850, 109102}, InstantTip{860, 109103}, ServeTip{862, 109104};

const AtGameStart lessons([] {
    if (Ym_Guide::Enable) Lessons::Install();
});

Node* LevelScene() { return Controller().FightMono() ? Controller().FightMono()->GetNode() : nullptr; }
bool InMainLine() { return Controller().Current().params.type == LevelType::MainLine; }
bool Seen(int step) { return GUserGuideData::Instance().HasGuideComplete(step); }

bool Start(int step, GuideSubject subject = {}, Completion<bool> ended = {}) {
    return Ym_Guide::ShowSync(Ref<Ym_GuideCore>(new Ym_GuideFight(*GuideStep::Find(step), std::move(subject))), ended, LevelScene());
}

// For who holds the level when the answer is yes.
bool StartOnce(int step, GuideSubject subject = {}) {
    if (Seen(step) || !Ym_GuideCore::RowOf(step) || !Start(step, std::move(subject))) return false;
    Controller().OnGuideTriggerPause();
    return true;
}

bool IsDueAt(const GuideStep& step, Moment moment, const LevelId& id) {
    const GuideStep::Trigger& when = step.when;
    return when.moment == moment && when.level == id && !(when.once && Seen(step.id)) && !Ym_GuideFight::IsUpgraded(when);
}

bool StartFirstDue(Moment moment, const LevelId& id, GuideSubject subject = {}, Completion<bool> ended = {}) {
    auto due = std::ranges::find_if(GuideStep::All(), [&](const GuideStep& step) { return IsDueAt(step, moment, id); });
    if (due == GuideStep::All().end()) return false;
    Start(due->id, std::move(subject), ended);
    return true;
}

GuideSubject About(Ym_Food& food) { return {.node = food.m_FoodObject ? food.m_FoodObject->GetNode()->Parent() : nullptr, .food = &food}; }

Task<> PointAtMistake(Cause cause, GuideSubject subject) {
    if (!subject.node) co_return Log::Error("ShowGuide: nothing to point at for {}", TextOf(cause));
    const Mistake& mistake = *std::ranges::find(mistakes, cause, &Mistake::cause);
    Completion<bool> ended;
    Start(std::ranges::none_of(mistakes, Seen, &Mistake::explained) ? mistake.explained : mistake.pointedAt, std::move(subject), ended);
    co_await ended;
}

} // namespace

void Lessons::Install() {
    Lessons& lessons = Instances::Of<Lessons>();
    Service<LevelLessons>::Set(&lessons);
    Service<UpgradeLessons>::Set(&lessons);
    Service<ScreenLessons>::Set(&lessons);
    Ym_Guide::Load().Forget();
}

std::vector<int> Lessons::Remembered() {
    std::vector<int> steps = {OutOfCustomers, FreeCustomers, OutOfTime, FreeTime, FirstBurnt};
    for (const Mistake& mistake : mistakes) steps.insert(steps.end(), {mistake.explained, mistake.freeContinue});
    for (const GuideStep& step : GuideStep::All())
        if (step.when.once) steps.push_back(step.id);
    return steps;
}

// ---------------------------------------------------------------- in a level

bool Lessons::IsActive() { return Ym_Guide::Active(); }
bool Lessons::CheckStart() { return InMainLine() && StartFirstDue(Moment::LevelStart, Controller().Current().id); }
bool Lessons::CheckRunOut(Enum_CF2_1_m mode) { return StartOnce(mode == Enum_CF2_1_m::时间模式 ? OutOfTime : OutOfCustomers); }

bool Lessons::CheckBurnt(Ym_Food& food) {
    const LevelId& id = Controller().Current().id;
    return InMainLine() && id.world == 1 && id.kitchen == 1 && id.level <= LastLevelOfFirstBurnt && StartOnce(FirstBurnt, About(food));
}

// The next row starts in the frame in which this one ends, so the overlay stays up.
Task<> Lessons::ShowNewFood(const CF1& food) {
    Ref<Node> scene = LevelScene();
    if (m_GivenUpIn == scene || Controller().Ends()) co_return;
    Completion<bool> followed;
    Ym_Guide::ShowSync(Ref<Ym_GuideCore>(new Ym_Guide_NewFood(food)), followed, scene.Get());
    if (!co_await followed) m_GivenUpIn = scene;
}

Task<> Lessons::PointAtCustomer(Ym_Customer& customer) {
    return PointAtMistake(Cause::生气, {.node = customer.m_CustomerObject ? customer.m_CustomerObject->GetNode() : nullptr});
}

Task<> Lessons::PointAtFood(Cause cause, Ym_Food& food) { return PointAtMistake(cause, About(food)); }

// ---------------------------------------------------------------- on popups

// Once for each opening: not again when it comes back from below the upgrades.
bool Lessons::CheckLevelPopup(Ym_Popup_Level& popup) {
    const Opening opening{&popup, popup.m_Start.id};
    return std::exchange(m_LastOpening, opening) != opening && StartFirstDue(Moment::LevelPopup, popup.m_Start.id, {&popup});
}

bool Lessons::CheckCombo(Ym_Popup_Win& popup, Completion<bool> ended) {
    return InMainLine() && StartFirstDue(Moment::WinPopup, Controller().Current().id, {&popup}, ended);
}

bool Lessons::OnCheck(int id, int worldId, int kitchenId, int level, Ym_Popup_Upgrade& popup) {
    const GuideStep& step = *GuideStep::Find(id);
    if (!IsDueAt(step, Moment::UpgradePopup, {worldId, kitchenId, level}) || !popup.GetUpgradeItemById(step.when.upgrade)) return false;
    Start(id, {&popup});
    return true;
}

bool Lessons::IsContinueFree(int lesson) {
    const bool afterMistake = std::ranges::count(mistakes, lesson, &Mistake::freeContinue) > 0;
    return afterMistake ? std::ranges::none_of(mistakes, Seen, &Mistake::freeContinue) : !Seen(lesson);
}

bool Lessons::CheckOffer(int lesson, Ym_Popup_Offer& popup) {
    if (!IsContinueFree(lesson)) return false;
    Start(lesson, {&popup});
    return true;
}

void Lessons::PointAtUpgrade(Node& button, std::function<void()> tap) { Start(UpgradeTip, {.node = &button, .press = std::move(tap)}); }

// The one that would have helped.
void Lessons::PointAtBooster(const CF2_1& row, Ym_Com_ItemProp& boosters) {
    const Cause cause = Controller().LoseConditionType;
    const bool lackedCoins = cause == Cause::无 && row.t_enum == Enum_CF2_1_t::获得一定金币;
    const BoosterTip tip = cause == Cause::生气 ? InstantTip : cause == Cause::烤糊 ? CookwareTip : lackedCoins ? IncomeTip : ServeTip;
    Ref<Ym_Com_Item> card = boosters.GetItem(tip.booster);
    if (!card || !card->IsUnlock()) return;
    Start(tip.step, {.node = card->GetNode(), .press = WhileAlive(*card, [card] { card->OnBtn_Item_Btn(); })});
}

// ---------------------------------------------------------------- anywhere else

bool Lessons::IsDue(int step) { return !Seen(step); }

Task<bool> Lessons::Show(int step, std::vector<Ref<Node>> targets) {
    Completion<bool> followed;
    Ym_Guide::ShowSync(Ref<Ym_GuideCore>(new Ym_GuideMap(step, std::move(targets))), followed);
    co_return co_await followed;
}
