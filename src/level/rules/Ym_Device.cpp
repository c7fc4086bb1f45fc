/*
 * Answers for all slots of one device: which are free, what they hold, and where new food can go.
 * Most queries are a single pass over the slot list with a different test. AddFood spreads food
 * over empty slots or tops up a stack. A tap tries the touched slot first, then perhaps its
 * neighbours, and may finally pass to a linked device, which does not pass it further.
 */
#include "level/rules/Ym_Device.h"

#include "engine/core/Log.h"
#include "level/kitchen/Ym_MonoDevice.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/rules/Ym_FightDataManager.h"

void Ym_Device::OnUpdate(float ticks) {
    for (auto& tool : m_ToolList) tool->OnUpdate(ticks);
}

void Ym_Device::OnUpdatePause() {
    // Only devices configured as 手动 (manual) go on during a pause.
    if (!Cfg || Cfg->m_enum != Enum_CF3_m::手动) return;
    // The loop runs over a copy, so changes to m_ToolList during the calls do not disturb it.
    for (auto tools = m_ToolList; auto& tool : tools) tool->OnUpdatePause();
}

// ---------------------------------------------------------------- what it holds

std::vector<Ym_DeviceTool*> Ym_Device::FindIdleTools() const {
    return Select([](auto& tool) { return tool.IsIdle(); });
}
std::vector<Ym_DeviceTool*> Ym_Device::FindIdleStorageTools() const {
    return Select([](auto& tool) { return tool.IsIdle() && tool.HaveStorage() && !tool.HaveFood(); });
}
std::vector<Ym_DeviceTool*> Ym_Device::GetCanStorageFoodToolList(int foodId) const {
    // An empty slot counts here even if it has no storage point, unlike in FindIdleStorageTools.
    return Select([&](auto& tool) { return foodId > 0 && (!tool.HaveFood() || (tool.HaveFood(foodId) && tool.m_Food->CanStack())); });
}
std::vector<Ym_DeviceTool*> Ym_Device::FindToolsHaveFood(int foodId) const {
    return Select([&](auto& tool) { return tool.HaveFood(foodId); });
}
std::vector<Ym_DeviceTool*> Ym_Device::FindToolsCanProductFood(int foodId) const {
    // The list belongs to the device, so the answer is the same for each of its slots.
    return Select([&](auto&) { return Cfg && std::ranges::find(Cfg->CreateFoodList, foodId) != Cfg->CreateFoodList.end(); });
}
std::vector<Ym_DeviceTool*> Ym_Device::ToolsInOrder() const {
    auto tools = Select([](auto&) { return true; });
    // Slots without a view have no order and come first. Equal orders keep their place in the
    // list.
    std::ranges::stable_sort(tools, {}, [](auto* tool) { return tool->m_ToolObject ? tool->Order() : INT_MIN; });
    return tools;
}
int Ym_Device::GetEmptyCount() const {
    return int(std::ranges::count_if(m_ToolList, [](auto& tool) { return !tool->HaveFood(); }));
}
int Ym_Device::GetFoodCount(int foodId) const {
    // An id of 0 or less counts every slot that holds food.
    return int(std::ranges::count_if(m_ToolList, [&](auto& tool) { return foodId > 0 ? tool->HaveFood(foodId) : tool->HaveFood(); }));
}
int Ym_Device::GetStorageCount() const {
    return int(std::ranges::count_if(m_ToolList, [](auto& tool) { return tool->HaveStorage() && !tool->HaveFood(); }));
}
int Ym_Device::GetMaxStorageCount() const {
    return int(std::ranges::count_if(m_ToolList, [](auto& tool) { return tool->HaveStorage(); }));
}
int Ym_Device::GetFirstFoodId() const {
    for (auto& tool : m_ToolList)
        if (tool->GetFoodId() > 0) return tool->GetFoodId();
    return 0;
}

int Ym_Device::MaxStack(const Ym_Food& food) const {
    // A declared size other than 0 wins. A result of 0 means that the food does not stack, and
    // AddFood then passes the slot by.
    if (int declared = GetFoodMaxStack(food.Id)) return declared;
    return food.m_FoodObject && food.m_FoodObject->Stackable ? food.GetMaxSize() : 0;
}

// With an id, a stack of that food counts; else any stack with room. A free storage point always does.
bool Ym_Device::CanStorageFood(int foodId) const {
    // A slot without a storage point counts only through a stack of the same food that has room.
    return std::ranges::any_of(m_ToolList, [&](auto& tool) {
        bool more = tool->HaveFood() && tool->m_Food->CanStack();
        return (foodId > 0 && more && tool->HaveFood(foodId)) || (tool->HaveStorage() && (more || !tool->HaveFood()));
    });
}

// Fills empty slots one by one; where the food stacks, the first takes as many as it can hold.
Ym_DeviceTool* Ym_Device::AddFood(int foodId, int count, bool playParticalEffect, Ym_DeviceTool* first) {
    if (!m_Level.Tables().GetFoodCfgById(foodId)) return nullptr;
    int lv = std::max(1, m_Level.GetFoodLvById(foodId));
    auto tools = m_ToolList;
    // Moves the preferred slot to the front and keeps the others in order. With a null `first`
    // nothing moves.
    std::ranges::stable_partition(tools, [&](auto& tool) { return tool == first; });
    for (auto& tool : tools) {
        if (!tool->HaveFood()) {
            Ref<Ym_Food> food(new Ym_Food(m_Level, foodId, lv));
            food->DeviceId = Id;
            tool->OnStorageFood(food);
            if (playParticalEffect && food->m_FoodObject) food->m_FoodObject->PlayEffect("eff_star4");
            // Three foods and three empty slots fill one slot each, and the third is returned.
            // With only two empty slots and no stack to top up, both are filled and the result is
            // nullptr, so nullptr does not mean that nothing was placed.
            if (--count < 1) return tool.Raw();
        }
        if (!tool->HaveFood(foodId) || !tool->m_Food->m_FoodObject) continue;
        int most = MaxStack(*tool->m_Food), now = tool->m_Food->StackCount();
        if (now >= most) continue;
        // A stack of 2 with room for 5 that is offered 4 becomes 5. The one left over is not
        // passed on to another slot.
        tool->m_Food->SetStackCount(std::min(most, now + count));
        return tool.Raw();
    }
    return nullptr;
}

void Ym_Device::RestAllFoodStatus() {
    for (auto& tool : m_ToolList) tool->RestFoodStatus();
}

void Ym_Device::PlayerUpgradeEffect() {
    // Lv must already be the new level: at Lv 3 the slots with m_ShowLv 3 get the effect, while
    // those shown since level 1 do not.
    for (auto& tool : m_ToolList)
        if (tool->m_ToolObject && tool->m_ToolObject->m_ShowLv == Lv && m_Level.Stage())
            m_Level.Stage()->PlayEffectOnce("eff_star1", *tool->m_ToolObject->GetNode(), 1.5f);
}

// ---------------------------------------------------------------- taps

bool Ym_Device::OnTouchDown(Ym_DeviceTool& tool, bool stopTouchLink, Ym_DeviceTool* source) {
    if (tool.OnTouchDown(source)) return true;
    const auto& scripts = m_Level.Tables().m_VisualConfig;
    // A link from the scripts takes precedence over both p11 and p13, so the neighbours are not
    // tried when there is one.
    int link = !stopTouchLink && scripts ? scripts->GetVisualDeviceTouchLink(Id) : 0;
    if (link <= 0) {
        if (!Cfg) return false;
        if (Cfg->p11 == 1)
            for (Ym_DeviceTool* other : ToolsInOrder())
                if (other != &tool && other->OnTouchDown()) return true;
        if (Cfg->p13 < 1) return false;
        link = Cfg->p13;
    }
    Ym_Device* linked = m_Level.GetDeviceById(link);
    if (!linked) Log::Error("设备:{}关联了:{}，但是没有找到该设备，请确认配置表！", Id, link);
    else if (!stopTouchLink) linked->OnTouchDownLink(&tool);
    // From here the tap counts as handled, whether or not the linked device was found or did
    // anything with it.
    return true;
}

bool Ym_Device::OnTouchDownLink(Ym_DeviceTool* source) {
    auto tools = m_ToolList;
    // Stops at the first slot that handles the tap. Passing true for stopTouchLink keeps two
    // devices linked to each other from sending a tap back and forth.
    return std::ranges::any_of(tools, [&](auto& tool) { return OnTouchDown(*tool, true, source); });
}
