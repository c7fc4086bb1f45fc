/*
 * Turns touches on one slot of a device into kitchen actions. Init hooks three callbacks to the
 * touch component: a touch down goes to the device, while a double or treble tap tries to discard
 * food. The callbacks do nothing while touch is disabled or no m_DeviceTool is set.
 */
#include "level/Ym_MonoDeviceTool.h"

#include "engine/Fields.h"
#include "level/Ym_Device.h"
#include "level/Ym_FightManager.h"

void Ym_MonoDeviceTool::Describe(Fields& f) { f("m_Order", &m_Order), f("m_ShowLv", &m_ShowLv), f("m_ShowLvEq", &m_ShowLvEq); }

void Ym_MonoDeviceTool::Init() {
    if (auto* storage = GetNode()->FindIn<Ym_MonoDevice_Storage>(Search::All)) m_Storage = storage->GetNode();
    m_Touch = GetNode()->FindIn<Ym_MonoDeviceTouch>(Search::All);
    if (!m_Touch) return;
    m_Touch->SetToucheDownCallbackAction([this] { OnTouchDown(); });
    m_Touch->SetTouchedDoubleCallbackAction([this] { Throw(false); });
    m_Touch->SetTouchedTrebleCallbackAction([this] { Throw(true); });
}

void Ym_MonoDeviceTool::OnTouchDown() {
    if (!Ym_FightManager::Instance().EnableTouch() || !m_DeviceTool || m_DeviceTool->Status == Ym_DeviceTool::Cooking1_Move) return;
    // Held through the call below, which may take the food out of the slot, so that it can still
    // be compared afterwards.
    Ref<Ym_Food> food = m_DeviceTool->m_Food;
    auto status = m_DeviceTool->Status;
    int units = food ? food->StackCount() : 0;
    m_DeviceTool->Device().OnTouchDown(*m_DeviceTool);
    bool served = food && (food->Leaves() || food->StackCount() != units); // one of a stack is a change too
    // A tap that achieved something starts the count anew; otherwise a quick next tap would
    // complete a double tap and could discard food.
    if (m_DeviceTool->Status != status || served) m_Touch->ResetTouchCount();
}

// A double tap throws food away; for those who often tap by mistake, a triple one.
void Ym_MonoDeviceTool::Throw(bool misTapMode) {
    // Only one of the two callbacks passes: with mis-tap mode on, the double tap brings false and
    // is ignored.
    if (Ym_FightManager::Instance().EnableTouch() && m_DeviceTool && Ym_FightManager::IsMisTapMode() == misTapMode) OnTriggerFoodDiscard();
}

void Ym_MonoDeviceTool::OnTriggerFoodDiscard() {
    if (m_DeviceTool->m_Food && m_DeviceTool->m_Food->CanDiscard()) {
        Ym_FightManager::Instance().OnTriggerFoodDiscard(*m_DeviceTool->m_Food);
        return;
    }
    const auto* scripts = Ym_FightManager::Instance().FightConfig()->m_VisualConfig.get();
    if (!scripts || !scripts->IsVisualDeviceTouchAll(m_DeviceTool->DeviceId())) return;
    // On a device that is touched as a whole, the first slot whose discard is accepted ends the
    // search, so one tap discards from one slot at most.
    for (auto& tool : m_DeviceTool->Device().m_ToolList)
        if (tool->m_Food && tool->m_Food->CanDiscard() && Ym_FightManager::Instance().OnTriggerFoodDiscard(*tool->m_Food)) return;
}

void Ym_MonoDeviceTool::OnSimTouchDown() {
    if (m_Touch) m_Touch->SimTouchDownAnimation();
}
