#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"

// A slot of a scripted device: it cooks as long as a script says, and its food stays what it is until a script changes it.

void Ym_DeviceTool::OnVisualUpdate(float ticks) {
    switch (Status) {
    case Idle: return ClearAction();
    case Cooking1: return OnVisualUpdateCooking(ticks);
    case Cooking1_DonePre: Status = Cooking1_Done; return;
    case Cooking1_Done: CheckAutoServe(); return OnUpdateDone(ticks);
    case Cooking2:
        CheckAutoServe();
        if (!m_Food || m_Food->CanCooking2()) return OnUpdateOvercook(ticks);
        Status = Cooking1_Done; // a script has made it something that doesn't burn
        HideProgressBar();
        return;
    case Ready: CheckAutoServe(); [[fallthrough]];
    case Cooking2_Done:
        if (!EmptyRule()) m_Food->OnUpdate(ticks);
        return;
    case Cooking1_Move:
    case Init: return;
    }
}

void Ym_DeviceTool::OnVisualUpdateCooking(float ticks) {
    if (EmptyRule()) return;
    m_Food->OnUpdate(ticks);
    if (m_Level.Items.IsUsingItem(Enum_CD0_GConfig_data::立即烹饪) && !Ym_FightManager::IsLessonActive()) {
        m_Food->Visual_ItemEffect |= m_Food->Visual_CookMileseconds > 0;
    } else if (m_Food->CookingTime() < m_CookingTime) {
        if (m_ToolObject) m_ToolObject->ProgressBar().OnUpdateCooking1(float(m_Food->CookingTime()) * 100 / float(m_CookingTime));
        return;
    }
    Status = Cooking1_Done;
    HideProgressBar();
}

bool Ym_DeviceTool::Visual_OnCookFood(int foodId, int mileseconds) {
    if (foodId < 1) return false;
    if (m_Food) std::exchange(m_Food, nullptr)->OnDestory();
    Ref<Ym_Food> food(new Ym_Food(m_Level, foodId, std::max(1, m_Level.GetFoodLvById(foodId))));
    food->DeviceId = DeviceId();
    Take(std::move(food), Cooking1, false);
    Visual_OnCookFood(mileseconds);
    return true;
}

void Ym_DeviceTool::Visual_OnCookFood(int mileseconds) {
    Status = Cooking1;
    if (!m_Food) return;
    m_Food->Visual_CookMileseconds = m_CookingTime = mileseconds;
    m_Food->SetSuperCook(false); // which would hold its timer
    if (m_ToolObject) m_ToolObject->OnStartCooking(float(mileseconds));
    m_Food->Visual_PlaySound();
}

// A lesson that points at the device which passed the tap on has its tap too.
void Ym_DeviceTool::Visual_OnTouchOnce(Ym_DeviceTool* source) {
    if (!m_TouchOnceAction && source) m_TouchOnceAction = source->m_TouchOnceAction;
    RunTouchActions();
}

void Ym_DeviceTool::ChangeStatus(Ym_DeviceTool_Status status) {
    if (status != Ready) return;
    Status = Ready;
    HideProgressBar();
}

void Ym_DeviceTool::PlayCookingAnimation(int milliseconds) {
    if (m_ToolObject) m_ToolObject->OnPlayCookingAnimation(milliseconds);
}
