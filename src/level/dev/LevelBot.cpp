#include "level/dev/LevelBot.h"

#include "engine/draw/Camera.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Customer.h"

const BotSkill* BotSkill::Find(std::string_view name) {
    static constexpr BotSkill skills[] = {{"new", 1.3f, 0}, {"average", 0.85f, 1}, {"good", 0.5f, 2}};
    if (name.empty()) name = "average";
    auto found = std::ranges::find(skills, name, &BotSkill::name);
    return found == std::end(skills) ? nullptr : &*found;
}

LevelBot::LevelBot(const BotSkill& skill) : m_Skill(skill), m_Step(Frame::On(Frame::Phase::Update, [this] { Step(); })) {}

void LevelBot::Step() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (controller.FightState() == Ym_FightState::Init && controller.FightMono() && controller.FightMono()->m_Story->Running())
        controller.FightMono()->m_Story->Stop();
    if (controller.FightState() != Ym_FightState::Start || !controller.EnableTouch()) return;
    m_Wait -= Time::Delta();
    if (m_Wait > 0) return;
    Tap tap = Decide(*controller.FightData());
    if (!tap) return;
    Touch(*tap.tool, tap.twice);
    m_Wait = m_Skill.pause;
}

void LevelBot::Touch(Ym_DeviceTool& tool, bool twice) {
    Go([tool = Ref<Ym_DeviceTool>(&tool), twice]() -> Task<> {
        for (int i = 0; i < (twice ? 2 : 1); ++i) {
            Camera* camera = Camera::Main();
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
    std::ranges::stable_sort(waiting, {}, &Ym_Customer::m_Patience);
    std::vector<int> wanted;
    for (auto* customer : waiting) std::ranges::copy(customer->WaitFoodList(), std::back_inserter(wanted));

    m_Stock.clear();
    m_Room.clear();
    bool mayThrow = !Ym_FightManager::Forbids(level.LevelCfg->lc_enum_Real, Enum_CF2_1_lc::垃圾);
    for (auto& device : level.Devices())
        for (auto& tool : device->m_ToolList) {
            if (!tool->HaveFood() || tool->m_Food->Leaves()) continue;
            bool burnt = tool->Status == Ym_DeviceTool::Cooking2_Done;
            if (burnt && mayThrow && tool->m_Food->CanDiscard()) return {tool.Raw(), true};
            if (!burnt) m_Stock.insert(m_Stock.end(), tool->m_Food->StackCount(), {tool->GetFoodId(), tool.Raw()});
        }
    if (Tap tap = Serve(wanted)) return tap;
    if (Tap tap = SaveFromBurning(level, wanted)) return tap;
    for (int food : wanted)
        if (Tap tap = Plan(level, food)) return tap;
    for (int i = 0; i < m_Skill.spare; ++i)
        for (const CF4* food : level.Tables().m_CF4_Food->m_CustomerFood)
            if (food->MergeFoodList.empty() && food->d == 0) // nothing that would burn while it waits
                if (Tap tap = Plan(level, food->id)) return tap;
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
        if (tool->Status != Ym_DeviceTool::Cooking2 || tool->m_Food->Cooking2Progress() < 60) continue;
        for (const CF5& recipe : level.Tables().m_CF5_Craft->data) {
            Ym_Device* plates = recipe.f1 == food && recipe.ts1 < 1 ? level.GetDeviceById(recipe.did) : nullptr;
            if (plates && !plates->GetCanStorageFoodToolList(recipe.fr).empty()) return {tool};
        }
        if (rather && tool->m_Food->CanDiscard() && std::ranges::find(wanted, food) == wanted.end()) return {tool, true};
    }
    return {};
}

std::optional<LevelBot::Item> LevelBot::Take(int food) {
    auto found = std::ranges::find(m_Stock, food, &Item::food);
    if (found == m_Stock.end()) return std::nullopt;
    Item item = *found;
    m_Stock.erase(found);
    return item;
}

bool LevelBot::TakePlace(Ym_Device& device, int food) {
    int& room = m_Room.try_emplace(device.Id, int(device.GetCanStorageFoodToolList(food).size())).first->second;
    return room-- > 0;
}

Ym_DeviceTool* LevelBot::Source(const Ym_FightDataManager& level, int food) {
    for (Ym_DeviceTool* tool : level.GetDeviceToolsProductFood(food))
        if (tool->Device().Cfg->m_enum == Enum_CF3_m::手动 && !tool->HaveFood()) return tool;
    return nullptr;
}

// A topping goes to the first dish that can take it, whatever one had in mind.
bool LevelBot::LandsOn(const Ym_FightDataManager& level, int topping, int result) {
    Ym_DeviceTool* first = nullptr;
    int made = 0;
    if (auto* rules = level.Tables().GetFoodMergeCfgById(topping))
        for (auto& rule : *rules)
            for (Ym_DeviceTool* tool : level.GetDeviceToolsWhereHaveFood(rule.Id2))
                if (!first || tool->Order() < first->Order()) first = tool, made = rule.TargetId;
    return first && made == result;
}

LevelBot::Tap LevelBot::AddTopping(const Ym_FightDataManager& level, int dish, int depth) {
    auto* merges = level.Tables().GetFoodMergeCfgByTargetId(dish);
    if (!merges) return {};
    for (auto& merge : *merges) // something that lacks only this
        if (Ym_DeviceTool* source = Source(level, merge.Id1); source && Take(merge.Id2))
            return LandsOn(level, merge.Id1, dish) ? Tap{source} : Tap{};
    for (auto& merge : *merges)
        if (Source(level, merge.Id1)) return Plan(level, merge.Id2, depth + 1);
    return {};
}

LevelBot::Tap LevelBot::Plan(const Ym_FightDataManager& level, int dish, int depth) {
    if (depth > 6 || Take(dish)) return {};
    if (level.Tables().GetFoodMergeCfgByTargetId(dish)) return AddTopping(level, dish, depth);
    for (const CF5& recipe : level.Tables().m_CF5_Craft->data) {
        Ym_Device* device = recipe.fr == dish ? level.GetDeviceById(recipe.did) : nullptr;
        if (!device || (recipe.dv != 0 && recipe.dv != device->Lv)) continue;
        auto ingredient = Take(recipe.f1);
        bool cooks = ingredient && recipe.ts1 > 0;
        if (!cooks && !TakePlace(*device, dish)) return {};
        m_Stock.insert(m_Stock.end(), std::max(0, recipe.frc - 1), {dish});
        if (cooks) return {};
        if (ingredient) return ingredient->tool && ingredient->tool->Status != Ym_DeviceTool::Cooking1 ? Tap{ingredient->tool} : Tap{};
        if (Ym_DeviceTool* source = Source(level, recipe.f1)) return {source};
        return level.GetDeviceToolsProductFood(recipe.f1).empty() ? Plan(level, recipe.f1, depth + 1) : Tap{}; // else it comes by itself
    }
    return {};
}
