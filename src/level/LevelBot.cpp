#include "level/LevelBot.h"

#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Time.h"
#include "level/Ym_Customer.h"
#include "level/Ym_FightManager.h"
#include "level/Ym_MonoDeviceTool.h"

const BotSkill* BotSkill::Find(std::string_view name) {
    static constexpr BotSkill skills[] = {{"new", 1.3f, 0}, {"average", 0.85f, 1}, {"good", 0.5f, 2}};
    if (name.empty()) name = "average";
    auto found = std::ranges::find(skills, name, &BotSkill::name);
    return found == std::end(skills) ? nullptr : &*found;
}

LevelBot::LevelBot(const BotSkill& skill) : m_Skill(skill), m_Step(Frame::On(Frame::Phase::Update, [this] { Step(); })) {}

void LevelBot::Step() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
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

LevelBot::Tap LevelBot::Decide(const Ym_FightDataManager& level) {
    std::vector<Ym_Customer*> waiting;
    for (auto& customer : level.CustomerListInFight)
        if (customer->IsWaitingOrder()) waiting.push_back(customer.Raw());
    std::ranges::stable_sort(waiting, {}, [](auto* customer) { return customer->m_Patience; });
    std::vector<int> wanted;
    for (auto* customer : waiting)
        for (int food : customer->WaitFoodList()) wanted.push_back(food);

    m_Stock.clear();
    bool mayThrow = (int(level.LevelCfg->lc_enum_Real) != 3 && int(level.LevelCfg->lc_enum_Real) < 5);
    for (auto& device : level.Devices())
        for (auto& tool : device->m_ToolList) {
            if (!tool->HaveFood() || tool->m_Food->Leaves()) continue;
            if (tool->Status == Ym_DeviceTool::Cooking2_Done) {
                if (mayThrow && tool->m_Food->CanDiscard()) return {tool.Raw(), true};
                continue;
            }
            for (int i = 0; i < tool->m_Food->StackCount(); ++i) m_Stock.emplace_back(tool->GetFoodId(), tool.Raw());
        }
    for (int food : wanted) // what is ready goes first
        for (auto& [id, tool] : m_Stock)
            if (id == food && tool->m_Food->CanServe() && tool->Status != Ym_DeviceTool::Cooking1) return {tool, false};
    for (int food : wanted)
        if (Tap tap = Plan(level, food, 0)) return tap;
    for (int i = 0; i < m_Skill.spare; ++i)
        for (const CF4* food : level.Tables().m_CF4_Food->m_CustomerFood)
            if (food->MergeFoodList.empty() && food->d == 0) // nothing that would burn while it waits
                if (Tap tap = Plan(level, food->id, 0)) return tap;
    return {};
}

Ym_DeviceTool* LevelBot::Take(int food) {
    auto found = std::ranges::find(m_Stock, food, &std::pair<int, Ym_DeviceTool*>::first);
    if (found == m_Stock.end()) return nullptr;
    Ym_DeviceTool* tool = found->second;
    m_Stock.erase(found);
    return tool;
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

LevelBot::Tap LevelBot::Plan(const Ym_FightDataManager& level, int dish, int depth) {
    if (depth > 6 || Take(dish)) return {};
    const Ym_FightConfig& tables = level.Tables();
    if (auto* merges = tables.GetFoodMergeCfgByTargetId(dish)) {
        for (auto& merge : *merges) // something that lacks only this
            if (Ym_DeviceTool* source = Source(level, merge.Id1))
                if (std::ranges::find(m_Stock, merge.Id2, &std::pair<int, Ym_DeviceTool*>::first) != m_Stock.end()) {
                    Take(merge.Id2);
                    return LandsOn(level, merge.Id1, dish) ? Tap{source} : Tap{};
                }
        for (auto& merge : *merges)
            if (Source(level, merge.Id1)) return Plan(level, merge.Id2, depth + 1);
    }
    for (const CF5& recipe : tables.m_CF5_Craft->data) {
        if (recipe.fr != dish || recipe.did < 1) continue;
        Ym_Device* device = level.GetDeviceById(recipe.did);
        if (!device || (recipe.dv != 0 && recipe.dv != device->Lv)) continue;
        bool room = device->GetEmptyCount() > 0 || device->CanStorageFood(dish);
        if (Ym_DeviceTool* tool = Take(recipe.f1)) {
            bool handOver = recipe.ts1 < 1 && tool->Status != Ym_DeviceTool::Cooking1; // done: it goes to its plate
            return handOver && room ? Tap{tool} : Tap{};
        }
        if (Ym_DeviceTool* source = Source(level, recipe.f1)) return room ? Tap{source} : Tap{};
        bool automatic = !level.GetDeviceToolsProductFood(recipe.f1).empty();
        if (!automatic && room) return Plan(level, recipe.f1, depth + 1);
    }
    return {};
}
