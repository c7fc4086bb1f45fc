/*
 * Shows the state of one device slot and hands the player's taps on to the rules. Init collects
 * the slot's parts; Show then compares status and food with a table and switches the parts on or
 * off. Control also runs the other way: a special animation or a walking figure can set the slot's
 * status from here. The slot has to be bound before the updates run, since they use it unchecked.
 */
#include "level/kitchen/Ym_MonoDeviceTool.h"

#include "engine/core/Log.h"
#include "engine/scene/Fields.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/ToolParts.h"
#include "level/kitchen/Ym_MonoDevice.h"
#include "level/kitchen/Ym_MonoDevice_Status_CookingAnimation1.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/rules/Ym_Device.h"
#include "level/scripts/Ym_VisualFoodFly.h"

void Ym_MonoDeviceTool::Describe(Fields& f) {
    f("m_Order", &m_Order), f("m_ShowLv", &m_ShowLv), f("m_ShowLvEq", &m_ShowLvEq);
    f("m_Animation1LinkedDeviceId", &m_Animation1LinkedDeviceId).To("device");
}

// ---------------------------------------------------------------- what it shows

namespace {

// What decides whether a part is seen.
struct SlotState {
    Ym_DeviceTool_Status status;
    bool food, burns; // it holds one, which can burn
    // Ten entries, one for each row of partRules and under the same index.
    const std::array<Ref<Component>, 10>& parts;
};
using enum Ym_DeviceTool_Status;
// These values index both m_Parts and partRules, so moving a row of the table means moving its
// name here.
enum Part { Cooking, Overcook, Burnt, Served, Moving, Waiting }; // as the table below begins

bool Done(const SlotState& s) { return s.status == Cooking1_DonePre || s.status == Cooking1_Done; }

struct PartRule {
    const ComponentClass& type;
    bool (*seen)(const SlotState&);
};
// Done food that can still burn keeps the cooking part on; done food that can't burn shows the
// idle part instead.
const PartRule partRules[] = {
    {ClassOf<Ym_MonoDevice_Status_Cooking>(), [](const SlotState& s) { return s.status == Cooking1 || (Done(s) && s.burns); }},
    {ClassOf<Ym_MonoDevice_Status_Cooking2>(), [](const SlotState& s) { return s.status == Cooking2; }},
    {ClassOf<Ym_MonoDevice_Status_Cooking2Done>(), [](const SlotState& s) { return s.status == Cooking2_Done; }},
    {ClassOf<Ym_MonoDevice_Status_FoodReady>(), [](const SlotState& s) { return s.status == Ready; }},
    {ClassOf<Ym_MonoDevice_Status_MoveFood>(), [](const SlotState& s) { return s.status == Cooking1_Move; }},
    {ClassOf<Ym_MonoDevice_Status_Idle>(), // stands in for what isn't there
     [](const SlotState& s) {
         // A slot without an overcooking, burnt or ready part falls back to the idle one in that
         // status. There is no such fallback for Cooking1 or Cooking1_Move.
         return s.status == Idle || (Done(s) && !s.burns) || (s.status == Cooking2 && !s.parts[Overcook]) ||
                (s.status == Cooking2_Done && !s.parts[Burnt]) || (s.status == Ready && !s.parts[Served]);
     }},
    {ClassOf<Ym_MonoDevice_ShowFood>(), [](const SlotState& s) { return s.food; }},
    {ClassOf<Ym_MonoDevice_HideNoFood>(), [](const SlotState& s) { return s.food; }},
    {ClassOf<Ym_MonoDevice_ShowNoFood>(), [](const SlotState& s) { return !s.food; }},
    {ClassOf<Ym_MonoDevice_HideFood>(), [](const SlotState& s) { return !s.food; }},
};

} // namespace

void Ym_MonoDeviceTool::Show() {
    Ym_Food* food = m_DeviceTool->m_Food.Get();
    SlotState state{m_DeviceTool->Status, food != nullptr, food && food->CanCooking2(), m_Parts};
    for (std::size_t i = 0; i < m_Parts.size(); ++i) {
        // A disabled part is left as it is, seen or not.
        if (!m_Parts[i] || !m_Parts[i]->Enabled()) continue;
        Node* node = m_Parts[i]->GetNode();
        bool seen = partRules[i].seen(state);
        // Besides sparing work, this lets the duration below be set just when the cooking part
        // comes on, not at each update.
        if (node->ActiveSelf() == seen) continue;
        node->SetActive(seen);
        if (i == Cooking && seen && food && state.status == Cooking1)
            static_cast<Ym_MonoDevice_Status_Cooking*>(m_Parts[i].Raw())->SetAnimationDuration(food->Cooking1Time());
    }
    // Gets the status on each call, whether or not a part changed.
    if (entityAnimation) entityAnimation->UpdateAnimation(int(state.status));
}

void Ym_MonoDeviceTool::OnUpdate() {
    // Show is skipped while this runs, as it would switch the parts back to match the real status.
    // When the time is up the status becomes Idle, and the next update puts the parts right.
    if (m_SpecialCookingAnimationTime > 0) {
        m_SpecialCookingAnimationTime -= LevelWaits::Tick;
        if (m_SpecialCookingAnimationTime <= 0) m_DeviceTool->Status = Idle;
        return;
    }
    // For a slot served by a walking figure, the figure's animation decides the status at each
    // update. While this item is in use, the status is left alone.
    if (m_Cook && !Ym_FightManager::Instance().FightData()->Items.IsUsingItem(Enum_CD0_GConfig_data::立即烹饪))
        m_DeviceTool->Status = m_Cook->EnableAnimation() ? Cooking1 : Idle;
    Show();
}

void Ym_MonoDeviceTool::OnUpdatePause() {
    // A slot that is linked to another device's figure isn't refreshed here.
    if (m_Animation1LinkedDeviceId < 1) Show();
}

void Ym_MonoDeviceTool::OnPlayCookingAnimation(int milliseconds) {
    auto& busy = m_Parts[Cooking];
    // A cooking part that is already on makes this return, so a second call doesn't prolong the
    // animation.
    if (!busy || !busy->Enabled() || busy->GetNode()->ActiveSelf()) return;
    busy->GetNode()->SetActive(true);
    if (m_Parts[Waiting]) m_Parts[Waiting]->GetNode()->SetActive(false);
    // Kept in seconds, 1500 becoming 1.5, and OnUpdate takes one Tick off at a time.
    m_SpecialCookingAnimationTime = float(milliseconds) / 1000;
}

// Another device's figure walks over and pours.
void Ym_MonoDeviceTool::CallCook() {
    Ym_Device* device =
        m_Animation1LinkedDeviceId > 0 ? Ym_FightManager::Instance().FightData()->GetDeviceById(m_Animation1LinkedDeviceId) : nullptr;
    if (!device) return;
    // Marks the slots of the other device even when it has no object in the scene; the figure
    // itself needs that object.
    for (auto& tool : device->m_ToolList) tool->m_SpecialAnimationStatus = 1;
    if (!device->DeviceObj) return;
    auto* cook = device->DeviceObj->GetNode()->FindIn<Ym_MonoDevice_Status_CookingAnimation1>(Search::All);
    if (cook) cook->AddTargetTool(*this);
    else Log::Error("烹饪设备[{}]特殊的动画不存在！请检查！", device->Id);
}

void Ym_MonoDeviceTool::OnStartCooking(float milliseconds) {
    // Comes before the checks, so the figure is called even when there is no food look to animate.
    CallCook();
    Ym_Food* food = m_DeviceTool->m_Food.Get();
    if (!food || !food->m_FoodObject || milliseconds <= 0) return;
    for (auto* look : food->m_FoodObject->GetNode()->FindAllIn<Ym_FoodAni>(Search::All)) look->SetAnimationDuration(milliseconds);
}

void Ym_MonoDeviceTool::Init(Ym_FightMono* scene) {
    // The class must match exactly, so a class derived from a listed one isn't taken. Of several
    // parts of one class, the first found is kept.
    for (auto* component : GetNode()->FindAllIn<Component>(Search::All))
        for (std::size_t i = 0; i < m_Parts.size(); ++i)
            if (&component->Class() == &partRules[i].type && !m_Parts[i]) m_Parts[i] = component;
    m_Cook = GetNode()->FindIn<Ym_MonoDevice_Status_CookingAnimation1>(Search::All);
    entityAnimation = GetNode()->FindIn<Ym_MonoDevice_EntityAnimation>(Search::All);
    if (auto* storage = GetNode()->FindIn<Ym_MonoDevice_Storage>(Search::All)) m_Storage = storage->GetNode();
    if (auto* point = GetNode()->FindIn<Ym_VisualDevice_FoodThrowPoint>(Search::All)) point->Init();
    // Without a marker the ring's Show returns early, and the slot has no ring.
    m_Progressbar.Init(scene, GetNode()->FindIn<Ym_MonoDevice_CookingProgressbar>(Search::All));
    m_Touch = GetNode()->FindIn<Ym_MonoDeviceTouch>(Search::All);
    // A slot without a touch part still shows its state but takes no taps.
    if (!m_Touch) return;
    // Both callbacks hold a plain this, so they may be called only as long as this component
    // lives.
    m_Touch->SetToucheDownCallbackAction([this] { OnTouchDown(); });
    m_Touch->SetThrowCallbackAction([this] { OnTriggerFoodDiscard(); });
}

void Ym_MonoDeviceTool::OnTouchDown() {
    if (!Ym_FightManager::Instance().EnableTouch() || !m_DeviceTool || m_DeviceTool->Status == Ym_DeviceTool::Cooking1_Move) return;
    // Food, status and count are noted before the device acts, because the call can change all
    // three.
    Ref<Ym_Food> food = m_DeviceTool->m_Food;
    auto status = m_DeviceTool->Status;
    int units = food ? food->StackCount() : 0;
    m_DeviceTool->Device().OnTouchDown(*m_DeviceTool);
    // A stack that goes from 3 to 2 counts as served, though the same food stays in the slot.
    bool served = food && (food->Leaves() || food->StackCount() != units); // one of a stack is a change too
    // The touch part reads this request right after the callback, so a tap that achieved something
    // doesn't count towards throwing food away.
    if (m_DeviceTool->Status != status || served) m_Touch->ResetTouchCount();
}

void Ym_MonoDeviceTool::OnTriggerFoodDiscard() {
    if (!m_DeviceTool) return;
    // The slot's own food goes first, and the search ends here whatever the manager answers.
    if (m_DeviceTool->m_Food && m_DeviceTool->m_Food->CanDiscard()) {
        Ym_FightManager::Instance().OnTriggerFoodDiscard(*m_DeviceTool->m_Food);
        return;
    }
    const auto* scripts = Ym_FightManager::Instance().FightConfig()->m_VisualConfig.get();
    if (!scripts || !scripts->IsVisualDeviceTouchAll(m_DeviceTool->DeviceId())) return;
    // On a device that is touched as a whole, the first food that the manager agrees to discard
    // ends the search; a refusal moves on to the next slot.
    for (auto& tool : m_DeviceTool->Device().m_ToolList)
        if (tool->m_Food && tool->m_Food->CanDiscard() && Ym_FightManager::Instance().OnTriggerFoodDiscard(*tool->m_Food)) return;
}

void Ym_MonoDeviceTool::OnSimTouchDown() {
    // Plays the press alone: no callback is passed, so the device doesn't act.
    if (m_Touch) m_Touch->SimTouchDownAnimation();
}
