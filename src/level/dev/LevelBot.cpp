/*
 * Plays a running level by itself: every frame Step counts down the pause between taps, asks
 * Decide for the next one and sends it as a touch at the tool's place on the screen. Decide
 * rebuilds a stock of what lies in the kitchen, then tries serving, saving, planning, clearing and
 * cooking ahead, and the first tap found wins. Planning uses up what it counts on: Take removes a
 * food from the stock and TakePlace a free place, so two orders don't rely on the same one. Stock,
 * room and detours hold for one decision only.
 */
#include "level/dev/LevelBot.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "engine/draw/Camera.h"
#include "engine/files/Asset.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"
#include "level/scripts/Ym_VisualFoodFly.h"

const BotSkill* BotSkill::Find(std::string_view name) {
    static constexpr BotSkill skills[] = {{"slow", 1.8f, 0}, {"new", 1.3f, 0}, {"average", 0.85f, 1}, {"good", 0.5f, 2}};
    // No name means average, an unknown one gives null. The table is static, so a bot may keep a
    // reference into it.
    if (name.empty()) name = "average";
    auto found = std::ranges::find(skills, name, &BotSkill::name);
    return found == std::end(skills) ? nullptr : &*found;
}

LevelBot::LevelBot(const BotSkill& skill) : m_Skill(skill), m_Step(Frame::On(Frame::Phase::Update, [this] { Step(); })) {}

void LevelBot::Step() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (controller.FightState() == Ym_FightState::Init && controller.FightMono() && controller.FightMono()->m_Story->Running())
        controller.FightMono()->m_Story->Stop();
    // Lessons, locked touches and the time before the start count neither as cooked nor as idle.
    if (controller.FightState() != Ym_FightState::Start || !controller.EnableTouch() || controller.IsLessonActive()) return;
    m_Cooked += Time::Delta();
    m_Wait -= Time::Delta();
    if (m_Wait > 0) return;
    Tap tap = Decide(*controller.FightData());
    // The wait stays at or below zero, so the next frame decides again.
    if (!tap) return void(m_Idle += Time::Delta());
    Touch(*tap.tool, tap.twice);
    m_Wait = m_Skill.pause;
}

void LevelBot::Touch(Ym_DeviceTool& tool, bool twice) {
    Go([tool = Ref<Ym_DeviceTool>(&tool), twice]() -> Task<> {
        for (int i = 0; i < (twice ? 2 : 1); ++i) {
            Camera* camera = Camera::Main();
            // The taps are spread over frames, so camera, tool and touch area are looked up again
            // before each one. A double tap takes about 0.2 seconds.
            if (!camera || !tool || !tool->m_ToolObject || !tool->m_ToolObject->Touch()) co_return;
            glm::vec2 point = camera->ToScreen(tool->m_ToolObject->Touch()->GetNode()->WorldPosition());
            Input::SendTouch(0, Touch::Phase::Began, point);
            co_await Seconds(0.05f);
            Input::SendTouch(0, Touch::Phase::Ended, point);
            co_await Seconds(0.05f);
        }
    }).Forget();
}

// What is ready goes first, then what would burn, then the orders of the least patient. Whoever has time left cooks ahead.
LevelBot::Tap LevelBot::Decide(const Ym_FightDataManager& level) {
    std::vector<Ym_Customer*> waiting;
    for (auto& customer : level.CustomerListInFight)
        if (customer->IsWaitingOrder()) waiting.push_back(customer.Raw());
    // With patience 12 and 5, the dishes of the second customer come first in wanted, and Serve
    // and Plan keep to that order.
    std::ranges::stable_sort(waiting, {}, &Ym_Customer::m_Patience);
    std::vector<int> wanted;
    for (auto* customer : waiting) std::ranges::copy(customer->WaitFoodList(), std::back_inserter(wanted));

    m_Stock.clear();
    m_Room.clear();
    m_Detours.clear();
    ReadSteps(level);
    bool mayThrow = !Ym_FightManager::Forbids(level.LevelCfg->lc_enum_Real, Enum_CF2_1_lc::垃圾);
    for (auto& device : level.Devices())
        for (auto& tool : device->m_ToolList) {
            if (!tool->HaveFood() || tool->m_Food->Leaves()) continue;
            bool burnt = tool->Status == Ym_DeviceTool::Cooking2_Done;
            // Burnt food is never stock. Where it can't be thrown away it just stays, and nothing
            // counts on it.
            if (burnt && mayThrow && tool->m_Food->CanDiscard()) return {tool.Raw(), true};
            // A stack of three becomes three items with the same tool, so three orders can each
            // take one.
            if (!burnt) m_Stock.insert(m_Stock.end(), tool->m_Food->StackCount(), {tool->GetFoodId(), tool.Raw()});
        }
    if (Tap tap = Serve(wanted)) return tap;
    if (Tap tap = SaveFromBurning(level, wanted)) return tap;
    // Not before this point: food in the air enters the stock without a tool, and both Serve and
    // SaveFromBurning use the tool unchecked.
    CountFlights(level);
    // A plan that returns no tap still keeps its food and places, so the next dish plans with what
    // is left.
    for (int food : wanted)
        if (Tap tap = Plan(level, food)) return tap;
    // After the plans, because they are what fills the detours.
    if (Tap tap = ClearTheWay(mayThrow)) return tap;
    return CookAhead(level);
}

void LevelBot::ReadSteps(const Ym_FightDataManager& level) {
    const std::string key = Ym_FightDataLoader::ParseKitchenAssetPath(level.Id.world, level.Id.kitchen) + "/CD/steps.json";
    // The file is read once for each change of kitchen. The old steps are cleared even if the new
    // kitchen has no file, or they would be applied there.
    if (std::exchange(m_StepsKey, key) == key) return;
    m_Steps.data.clear();
    if (Assets::Exists(key)) m_Steps.LoadJsonFromString(Assets::ReadText(key, ""), key);
}

// What is in the air is as good as there.
void LevelBot::CountFlights(const Ym_FightDataManager& level) {
    if (level.Scripts.Running() == 0) return;
    for (auto* fly : level.Kitchen()->GetNode()->FindAllIn<Ym_VisualFoodFly>()) {
        m_Stock.push_back({fly->FoodId});
        // The place it is heading for is no longer free for a plan.
        TakePlace(fly->Slot->Device(), fly->FoodId);
    }
}

LevelBot::Tap LevelBot::ClearTheWay(bool mayThrow) const {
    for (auto& [inTheWay, tap] : m_Detours) {
        // Whatever is still in the stock was claimed by no plan.
        bool spare = std::ranges::find(m_Stock, inTheWay, &Item::tool) != m_Stock.end();
        // A single tap needs no leave, but a double one throws food away, which the level or the
        // food itself may forbid.
        if (spare && (!tap.twice || (mayThrow && inTheWay->m_Food->CanDiscard()))) return tap;
    }
    return {};
}

// Plain dishes, and what is only sold with something on it. Nothing that would burn while it waits.
LevelBot::Tap LevelBot::CookAhead(const Ym_FightDataManager& level) {
    std::vector<const CF4*> plain;
    for (const CF4* dish : level.Tables().m_CF4_Food->m_CustomerFood) {
        if (dish->MergeFoodList.empty()) plain.push_back(dish);
        // A merged dish adds its parts instead, except those with an s other than 0, those a tap
        // on a source brings at once, and those already listed.
        for (int id : dish->MergeFoodList)
            if (const CF4* part = level.Tables().GetFoodCfgById(id); part->s == 0 && !Source(level, id) && !std::ranges::count(plain, part))
                plain.push_back(part);
    }
    // Each round takes one of every plain food from the stock. With a spare of 2 and one piece
    // lying there, the first round uses it up and the second plans another.
    for (int i = 0; i < m_Skill.spare; ++i)
        for (const CF4* food : plain)
            if (Tap tap = food->d == 0 ? Plan(level, food->id) : Tap{}) return tap;
    return {};
}

LevelBot::Tap LevelBot::Serve(const std::vector<int>& wanted) const {
    for (int food : wanted)
        for (auto& item : m_Stock)
            if (item.food == food && item.tool->m_Food->CanServe() && item.tool->Status != Ym_DeviceTool::Cooking1) return {item.tool};
    return {};
}

// Done food whose customer has left goes to a plate after all, or away where only burning is forbidden.
LevelBot::Tap LevelBot::SaveFromBurning(const Ym_FightDataManager& level, const std::vector<int>& wanted) {
    auto condition = level.LevelCfg->lc_enum_Real;
    bool rather = Ym_FightManager::Forbids(condition, Enum_CF2_1_lc::烤糊) && !Ym_FightManager::Forbids(condition, Enum_CF2_1_lc::垃圾);
    for (auto& [food, tool] : m_Stock) {
        // Below a progress of 60 the food is left to wait for an order.
        if (tool->Status != Ym_DeviceTool::Cooking2 || tool->m_Food->Cooking2Progress() < 60) continue;
        for (const CF5& recipe : level.Tables().m_CF5_Craft->data) {
            Ym_Device* plates = recipe.f1 == food && recipe.ts1 < 1 ? level.GetDeviceById(recipe.did) : nullptr;
            // A recipe with a ts1 below 1 can take the food in, provided its device has a free
            // place for the result.
            if (plates && !plates->GetCanStorageFoodToolList(recipe.fr).empty()) return {tool};
        }
        for (const ScriptStep& step : m_Steps.data)
            if (step.tap && step.takes == food && step.on == tool->DeviceId()) return {tool}; // a tap takes it off the heat
        // Only food that no waiting customer has ordered.
        if (rather && tool->m_Food->CanDiscard() && std::ranges::find(wanted, food) == wanted.end()) return {tool, true};
    }
    return {};
}

// The item is gone from the stock afterwards, even if the caller makes no tap of it. Its tool may
// be null.
std::optional<LevelBot::Item> LevelBot::Take(int food) {
    auto found = std::ranges::find(m_Stock, food, &Item::food);
    if (found == m_Stock.end()) return std::nullopt;
    Item item = *found;
    m_Stock.erase(found);
    return item;
}

bool LevelBot::TakePlace(Ym_Device& device, int food) {
    // Counted once per device in a decision, for the food that asks first; later calls only count
    // down. With two free places the first two calls succeed and the third fails.
    int& room = m_Room.try_emplace(device.Id, int(device.GetCanStorageFoodToolList(food).size())).first->second;
    if (room-- > 0) return true;
    // With no place left, every tool of the device is noted as one to empty with a double tap.
    for (auto& tool : device.m_ToolList) m_Detours.push_back({tool.Raw(), {tool.Raw(), true}});
    return false;
}

Ym_DeviceTool* LevelBot::Source(const Ym_FightDataManager& level, int food) {
    for (Ym_DeviceTool* tool : level.GetDeviceToolsProductFood(food))
        if (tool->Device().Cfg->m_enum == Enum_CF3_m::手动 && !tool->HaveFood()) return tool;
    return nullptr;
}

// A topping goes to the first dish that can take it, whatever one had in mind.
LevelBot::Tap LevelBot::Top(const Ym_FightDataManager& level, Ym_DeviceTool& source, int topping, int result) {
    // The tool with the lowest Order among all foods this topping can join. If that would make
    // another dish than planned, the source isn't tapped; the tap is kept as a detour, for when
    // the food in front is spare.
    Ym_DeviceTool* first = nullptr;
    int made = 0;
    if (auto* rules = level.Tables().GetFoodMergeCfgById(topping))
        for (auto& rule : *rules)
            for (Ym_DeviceTool* tool : level.GetDeviceToolsWhereHaveFood(rule.Id2))
                if (!first || tool->Order() < first->Order()) first = tool, made = rule.TargetId;
    if (made == result) return {&source};
    if (first) m_Detours.push_back({first, {&source}});
    return {};
}

LevelBot::Tap LevelBot::AddTopping(const Ym_FightDataManager& level, int dish, int depth) {
    auto* merges = level.Tables().GetFoodMergeCfgByTargetId(dish);
    if (!merges) return {};
    for (auto& merge : *merges) // something that lacks only this
        if (Ym_DeviceTool* source = Source(level, merge.Id1); source && Take(merge.Id2)) return Top(level, *source, merge.Id1, dish);
    // The topping can be had at any time, so the base is made first.
    for (auto& merge : *merges)
        if (Source(level, merge.Id1)) return Plan(level, merge.Id2, depth + 1);
    return JoinCooked(level, merges->front().Id1, merges->front().Id2, depth);
}

// Both parts must be cooked. The one that would burn is carried to the other.
LevelBot::Tap LevelBot::JoinCooked(const Ym_FightDataManager& level, int side, int base, int depth) {
    // A base with a d above 0 changes places with the side, so that it is the one tapped when both
    // are there.
    if (level.Tables().GetFoodCfgById(base)->d > 0) std::swap(side, base);
    auto lies = [&](int food) { return std::ranges::find(m_Stock, food, &Item::food) != m_Stock.end(); };
    // Both are looked up before either is taken. A side that has no tool yet gives an empty tap,
    // and the bot waits.
    if (lies(side) && lies(base)) return Take(base), Tap{Take(side)->tool};
    Tap first = Plan(level, base, depth + 1);
    return first ? first : Plan(level, side, depth + 1);
}

LevelBot::Tap LevelBot::Plan(const Ym_FightDataManager& level, int dish, int depth) {
    // The depth limit ends recipes that lead back to themselves. A dish in stock is claimed here
    // and needs no tap.
    if (depth > 6 || Take(dish)) return {};
    // Steps from the kitchen's scripts go before the tables, if the level has both devices.
    for (const ScriptStep& step : m_Steps.data)
        if (step.gives == dish && level.GetDeviceById(step.by) && level.GetDeviceById(step.on)) return PlanScripted(level, step, depth);
    if (level.Tables().GetFoodMergeCfgByTargetId(dish)) return AddTopping(level, dish, depth);
    for (const CF5& recipe : level.Tables().m_CF5_Craft->data) {
        Ym_Device* device = recipe.fr == dish ? level.GetDeviceById(recipe.did) : nullptr;
        // A dv of 0 fits every level of the device, another value only its own.
        if (!device || (recipe.dv != 0 && recipe.dv != device->Lv)) continue;
        auto ingredient = Take(recipe.f1);
        // An ingredient that already lies on the device, or is on its way, needs no second place
        // there.
        bool cooks = ingredient && recipe.ts1 > 0 && (!ingredient->tool || &ingredient->tool->Device() == device);
        if (!cooks && !TakePlace(*device, dish)) return {};
        // A recipe that yields three leaves two for later orders. They have no tool, since they
        // don't exist yet.
        m_Stock.insert(m_Stock.end(), std::max(0, recipe.frc - 1), {dish});
        if (cooks) return {};
        // Food still in Cooking1 can't be moved, so there is nothing to tap yet.
        if (ingredient) return ingredient->tool && ingredient->tool->Status != Ym_DeviceTool::Cooking1 ? Tap{ingredient->tool} : Tap{};
        if (Ym_DeviceTool* source = Source(level, recipe.f1)) return {source};
        return level.GetDeviceToolsProductFood(recipe.f1).empty() ? Plan(level, recipe.f1, depth + 1) : Tap{}; // else it comes by itself
    }
    return {};
}

LevelBot::Tap LevelBot::PlanScripted(const Ym_FightDataManager& level, const ScriptStep& step, int depth) {
    auto more = [&] { m_Stock.insert(m_Stock.end(), step.count - 1, {step.gives}); };
    // With the in-between food there, the step is under way and only its surplus is added.
    if (Take(step.via)) return more(), Tap{};
    // Only looked up: Plan takes it from the stock below, but its tool is still needed after that.
    auto lies = std::ranges::find(m_Stock, step.takes, &Item::food);
    Ym_DeviceTool* from = lies == m_Stock.end() ? nullptr : lies->tool;
    // If the food taken is made on that device or already lies there, the result needs no further
    // place.
    const bool staysThere =
        std::ranges::any_of(m_Steps.data, [&](auto& before) { return before.gives == step.takes && before.on == step.on; }) ||
        std::ranges::any_of(level.Tables().m_CF5_Craft->data, [&](auto& row) { return row.fr == step.takes && row.did == step.on; }) ||
        (from && from->DeviceId() == step.on);
    if (!staysThere && !TakePlace(*level.GetDeviceById(step.on), step.gives)) return {};
    more();
    if (step.takes) {
        Tap first = Plan(level, step.takes, depth + 1);
        // Plan has accounted for the first unit, so with 3 units two more are taken.
        for (int i = 1; i < step.units; ++i) Take(step.takes);
        if (!from || from->Status == Ym_DeviceTool::Cooking1) return first;
    }
    if (!step.tap) return {};
    if (from && from->DeviceId() == step.by) return {from};
    Ym_Device& device = *level.GetDeviceById(step.by);
    // Without an idle tool, any tool of the device will do for the tap.
    Ym_DeviceTool* free = device.VisualGetIdleTool();
    return {free ? free : level.FindDeviceTool(step.by)};
}
