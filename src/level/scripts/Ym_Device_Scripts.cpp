/*
 * Answers taps on scripted devices, tells scripts whether there is room for a food, and launches
 * thrown food. A tap starts the runs of the matching triggers and falls back to serving if there
 * are none. Throws pick a slot by what it holds plus what is already on its way there, so both
 * ends of a throw must register it.
 */
#include "engine/scene/Template.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/kitchen/Ym_MonoDevice.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/scripts/Ym_VisualFoodFly.h"

// What a device does for scripts.

namespace {
constexpr float ThrowHeight = 0.5f; // above the straight line

// Null if the slot has no view or the view has no such part; callers rely on this to rule slots
// out.
template <class Part>
Part* PartOf(const Ym_DeviceTool& tool) {
    return tool.m_ToolObject ? tool.m_ToolObject->GetNode()->FindIn<Part>(Search::All) : nullptr;
}
} // namespace

// ---------------------------------------------------------------- taps

bool Ym_Device::IsScripted() const {
    const auto& scripts = m_Level.Tables().m_VisualConfig;
    return scripts && scripts->IsVisualLogic(Id);
}

bool Ym_Device::OnTouchDownVisual(Ym_DeviceTool& tool, Ym_DeviceTool* source) {
    const auto& scripts = m_Level.Tables().m_VisualConfig;
    if (!scripts) return false;
    bool taken = false;
    for (CF9* trigger : scripts->ListTouch) {
        // A trigger's p2 of 0 fits any level of the device. The loop doesn't stop at the first
        // match: several triggers can start on one tap.
        if (trigger->p1 != Id || (trigger->p2 != 0 && trigger->p2 != Lv) || trigger->oa < 1) continue;
        m_Level.Scripts.OnStartVisualCook(*trigger, tool);
        taken = true;
    }
    if (taken) tool.Visual_OnTouchOnce(source);
    // Serving is tried only if no trigger matched.
    return taken || OnCheckFoodServe(tool, true);
}

// Tries the given slot, then, if the scripts allow it for this device, the others. Those are asked
// with `all` false, which keeps the recursion to one level, and the search ends at the first food
// served.
bool Ym_Device::OnCheckFoodServe(Ym_DeviceTool& tool, bool all) {
    if (tool.m_Food && Ym_FightManager::Instance().OnTriggerFoodServe(*tool.m_Food)) return true;
    const auto& scripts = m_Level.Tables().m_VisualConfig;
    if (!all || !scripts || !scripts->IsVisualDeviceTouchAll(Id)) return false;
    return std::ranges::any_of(m_ToolList, [this](auto& other) { return OnCheckFoodServe(*other, false); });
}

void Ym_Device::PlayCookingAnimation(int milliseconds) {
    if (!m_ToolList.empty()) m_ToolList.front()->PlayCookingAnimation(milliseconds);
}

// ---------------------------------------------------------------- room and foods

int Ym_Device::GetFoodMaxStack(int foodId) const {
    const auto& scripts = m_Level.Tables().m_VisualConfig;
    // Without scripts the limit is 0, so an empty slot takes no throws.
    return scripts ? scripts->GetVisualFoodStackSize(foodId, m_Level) : 0;
}

bool Ym_Device::StackHasRoom(const Ym_Food& food, int coming) const {
    // Asks for one more place beyond those in flight. With a limit of 4 and a stack of 3, there is
    // room if nothing is coming; with one coming, 4 < 4 fails.
    return !food.Leaves() && food.m_FoodObject && food.StackCount() + coming < MaxStack(food);
}

bool Ym_Device::VisualCanStorageFood(int foodId) const {
    // An occupied slot needs room in its stack as well, even if it holds the same food.
    return std::ranges::any_of(m_ToolList, [&](auto& tool) {
        if (!tool->HaveFood()) return tool->HaveStorage();
        return (tool->HaveStorage() || tool->HaveFood(foodId)) && StackHasRoom(*tool->m_Food, 0);
    });
}

bool Ym_Device::VisualIsEmpty() const { return GetStorageCount() > 0; }

Ym_DeviceTool* Ym_Device::VisualGetIdleTool() const {
    for (auto& tool : m_ToolList)
        if (tool->HaveStorage() && !tool->HaveFood() && tool->IsIdle()) return tool.Raw();
    return nullptr;
}

Ym_Food* Ym_Device::GetFoodById(int foodId) const {
    for (auto& tool : m_ToolList)
        if (tool->HaveFood(foodId)) return tool->m_Food.Raw();
    return nullptr;
}

int Ym_Device::VisualGetFoodCount(int foodId) const {
    const int slots = GetFoodCount(foodId);
    // A device with a single slot answers in units of its stack, so a stack of 5 gives 5;
    // otherwise the number from GetFoodCount stands.
    return slots == 1 && m_ToolList.size() == 1 ? m_ToolList.front()->m_Food->StackCount() : slots;
}

void Ym_Device::Visual_ChangeFood(int foodId, int count) {
    if (foodId < 1 || m_ToolList.empty()) return;
    // Only the first slot is looked at. The Ref keeps its food alive during the change.
    if (Ref<Ym_Food> food = m_ToolList.front()->m_Food) food->ChangeFood(foodId, count);
    else AddFood(foodId, count, false);
}

void Ym_Device::Visual_ChangeSpecificFood(int oldFoodId, int newFoodId, int newCount) {
    for (auto& tool : m_ToolList)
        if (newFoodId > 0 && tool->HaveFood(oldFoodId)) tool->m_Food->ChangeFood(newFoodId, newCount);
}

// ---------------------------------------------------------------- throws

Ym_DeviceTool* Ym_Device::VisualGetCanStorageFoodFlyTarget(int foodId) const {
    for (auto& tool : m_ToolList) {
        // Only an empty slot or one with the same food qualifies, and its view must have a landing
        // part.
        auto* target = !tool->HaveFood() || tool->HaveFood(foodId) ? PartOf<Ym_VisualFoodFlyTarget>(*tool) : nullptr;
        if (!target) continue;
        const int coming = target->GetFlyFoodCount();
        // Throws under way count as if they had landed. With a limit of 3 and a stack of 1, one
        // coming still leaves room, while two make 3 < 3 and the next slot is tried.
        if (tool->HaveFood() ? StackHasRoom(*tool->m_Food, coming) : coming < GetFoodMaxStack(foodId)) return tool.Raw();
    }
    return nullptr;
}

// Shows flyFoodId in the air while looking for a slot with room for foodId. The checks come before
// the sound and the copy, so a null result leaves nothing behind.
Ym_VisualFoodFly* Ym_Device::VisualCreateFoodFly(const Ym_DeviceTool& from, int flyFoodId, int foodId, int targetDeviceId,
                                                 int milliseconds) {
    Ym_Device* receiver = m_Level.GetDeviceById(targetDeviceId);
    Ym_DeviceTool* slot = receiver ? receiver->VisualGetCanStorageFoodFlyTarget(foodId) : nullptr;
    if (!slot || !DeviceObj || !m_Level.Kitchen()) return nullptr;
    // A slot of this device may have its own throw point; otherwise the device's is used.
    auto* start = &from.Device() == this ? PartOf<Ym_VisualDevice_FoodThrowPoint>(from) : nullptr;
    if (!start) start = DeviceObj->GetNode()->FindIn<Ym_VisualDevice_FoodThrowPoint>(Search::All);
    Node* look = m_Level.Kitchen()->GetFoodById(flyFoodId);
    if (!start || !look) return nullptr;

    m_Level.PlayFoodSound(flyFoodId);
    // Not null, since the slot was chosen for having this part.
    auto* target = PartOf<Ym_VisualFoodFlyTarget>(*slot);
    Node* node = Copy(*look, target->GetNode());
    node->SetName(std::to_string(Id));
    node->SetActive(true);
    if (auto* view = node->Get<Ym_MonoFood>()) view->Init({});
    if (auto* looks = node->Get<Ym_VisualFoodItemRandomRenderer>()) looks->Init();
    auto* fly = node->GetOrAdd<Ym_VisualFoodFly>();
    fly->FoodId = foodId;
    fly->Slot = slot;
    // The flight time turns from milliseconds into seconds: 500 becomes 0.5.
    fly->Init(start->GetNode()->WorldPosition(), target->GetNode()->WorldPosition(), ThrowHeight, float(milliseconds) / 1000);
    start->AddFlyFood(*fly);
    // Needed for GetFlyFoodCount: without it, two throws could be promised the same last place.
    target->AddFlyFood(*fly);
    return fly;
}
