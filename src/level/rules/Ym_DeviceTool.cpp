#include "level/rules/Ym_DeviceTool.h"

#include "engine/core/Log.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_Device.h"
#include "level/rules/Ym_FightDataManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"

using Item = Enum_CD0_GConfig_data;

void Ym_DeviceTool::Bind(Ym_MonoDeviceTool& view) {
    m_ToolObject = &view;
    view.m_DeviceTool = this;
    view.ProgressBar().Hide();
}

void Ym_DeviceTool::HideProgressBar() {
    if (m_ToolObject) m_ToolObject->ProgressBar().Hide();
}

int Ym_DeviceTool::DeviceId() const { return m_Device.Id; }
int Ym_DeviceTool::Order() const { return m_ToolObject ? m_ToolObject->m_Order : 0; }
bool Ym_DeviceTool::HaveStorage() const { return m_ToolObject && m_ToolObject->Storage(); }

// ---------------------------------------------------------------- steps

void Ym_DeviceTool::OnUpdate(float ticks) {
    DisposeOfFood();
    if (m_ToolObject) m_ToolObject->OnUpdate();
    if (m_Device.IsScripted()) return OnVisualUpdate(ticks);
    switch (Status) {
    case Idle: return OnUpdateIdle();
    case Cooking1: return OnUpdateCooking(ticks);
    case Cooking1_DonePre:
        if (EmptyRule()) return;
        m_Food->OnUpdate(ticks);
        Status = Cooking1_Done;
        return;
    case Cooking1_Done: CheckAutoServe(); return OnUpdateDone(ticks);
    case Cooking2: CheckAutoServe(); return OnUpdateOvercook(ticks);
    case Cooking2_Done:
        if (!EmptyRule()) m_Food->OnUpdate(ticks);
        return;
    case Ready: return CheckAutoServe();
    case Cooking1_Move:
    case Init: return;
    }
}

void Ym_DeviceTool::DisposeOfFood() {
    if (!m_Food || m_Food->GuideDestory || !m_Food->Leaves()) return;
    std::exchange(m_Food, nullptr)->OnDestory();
}

bool Ym_DeviceTool::EmptyRule() {
    if (m_Food) return false;
    if (m_SpecialAnimationStatus == 0) {
        Status = Idle;
        HideProgressBar();
    }
    return true;
}

void Ym_DeviceTool::CheckAutoServe() {
    if (m_Food && m_Food->CanServe() && m_Level.Items.IsUsingItem(Item::自动上菜) && !Ym_FightManager::IsLessonActive())
        Ym_FightManager::Instance().ServeFood(*m_Food);
}

void Ym_DeviceTool::OnUpdateIdle() {
    const CF3* row = m_Device.Cfg;
    if (!row) return;
    switch (row->m_enum) {
    case Enum_CF3_m::手动: return;
    case Enum_CF3_m::自动全部同时烹饪:
    case Enum_CF3_m::自动全部单独烹饪:
        for (int food : row->CreateFoodList) OnGenerateFood(food);
        return;
    case Enum_CF3_m::自动烹饪直到_设备ID1满:
        if (Ym_Device* target = row->m1 > 0 ? m_Level.GetDeviceById(row->m1) : nullptr; target && target->CanStorageFood(0))
            for (int food : row->CreateFoodList)
                if (OnGenerateFood(food)) return;
        return;
    }
}

void Ym_DeviceTool::OnUpdateCooking(float ticks) {
    if (EmptyRule()) return;
    m_Food->OnUpdate(ticks);
    const CF5* recipe = m_Food->Recipe();
    bool timed = recipe && recipe->ts1 > 0;
    bool instant = m_Level.Items.IsUsingItem(Item::立即烹饪) && !Ym_FightManager::IsLessonActive();
    if (!instant && timed) {
        if (m_ToolObject) m_ToolObject->ProgressBar().OnUpdateCooking1(m_Food->Cooking1Progress());
        if (!m_Food->IsCooking1Completed()) return;
    }
    m_Food->FoodCooked(false, instant && timed);
    Status = Cooking1_DonePre;
    HideProgressBar();
}

void Ym_DeviceTool::OnUpdateDone(float ticks) {
    if (EmptyRule()) return;
    m_Food->EnableGuideSpeed(1);
    m_Food->OnUpdate(ticks);
    if (!m_Food->CanCooking2()) return;
    Status = Cooking2;
    m_Food->RestartTimer();
    HideProgressBar();
}

void Ym_DeviceTool::OnUpdateOvercook(float ticks) {
    if (EmptyRule()) return;
    m_Food->OnUpdate(ticks);
    if (m_Food->SuperCookFlag()) {
        if (m_ToolObject) m_ToolObject->ProgressBar().UpdateProgressBarCooking2SuperCook();
        return;
    }
    if (m_Level.Items.IsUsingItem(Item::超级炊具)) m_Food->SetSuperCook(true); // from the next step on
    if (m_ToolObject) m_ToolObject->ProgressBar().OnUpdateCooking2(m_Food->Cooking2Progress());
    if (!m_Food->IsCooking2Completed()) return;
    Ref<Ym_Food> burnt = m_Food;
    burnt->FoodOverCooked();
    Status = Cooking2_Done;
    HideProgressBar();
    Ym_FightManager::Instance().OnTriggerCondition_烤糊(*burnt);
}

void Ym_DeviceTool::OnUpdatePause() {
    DisposeOfFood();
    if (Status == Cooking1_Done) OnUpdateDone(0);
    if (m_ToolObject) m_ToolObject->OnUpdatePause();
    if (m_SpecialAnimationStatus == 0 && !EmptyRule()) m_Food->OnRefreshFoodObject(false);
}

// ---------------------------------------------------------------- taps

bool Ym_DeviceTool::OnTouchDown(Ym_DeviceTool* source) {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (m_Food && controller.OnTriggerFoodServe(*m_Food)) return true;
    if (m_Device.IsScripted() && m_Device.OnTouchDownVisual(*this, source)) return true;
    if (!m_Device.Cfg) return false;
    RunTouchActions();
    if (m_Food && controller.OnTriggerFoodCooking(this, *m_Food)) return true;
    if (m_Device.Cfg->m_enum != Enum_CF3_m::手动) return false;
    return std::ranges::any_of(m_Device.Cfg->CreateFoodList, [this](int food) { return OnGenerateFood(food); });
}

void Ym_DeviceTool::OnTouchDownWithFoodMoveAnimationStart() {
    Log::Warning("OnTouchDownWithFoodMoveAnimationStart");
    if (auto action = TakeTouchAction()) action();
}

bool Ym_DeviceTool::OnTouchDownWithFoodMoveAnimationCompleted() {
    Log::Warning("OnTouchDownWithFoodMoveAnimationCompleted");
    return m_Device.Cfg && m_Food && Ym_FightManager::Instance().OnTriggerFoodCooking(this, *m_Food);
}

// Actions of lessons never take the tap by themselves.
void Ym_DeviceTool::RunTouchActions() {
    if (m_TouchOnceAction) {
        m_Device.TouchActionOnceAll = false;
        TakeTouchAction()();
    } else if (std::exchange(m_Device.TouchActionOnceAll, false)) {
        for (auto& tool : m_Device.m_ToolList)
            if (auto action = tool->TakeTouchAction()) action();
    }
}

void Ym_DeviceTool::OnSimTouchDown() {
    if (m_ToolObject) m_ToolObject->OnSimTouchDown();
    OnTouchDown();
}

bool Ym_DeviceTool::OnGenerateFood(int foodId) {
    if (foodId < 1 || !m_Level.OnGenerateNewFood(this, foodId)) return false;
    YmKitchenSoundsManager::Play(Sound::TapFood);
    return true;
}

// ---------------------------------------------------------------- foods come and change

void Ym_DeviceTool::Take(Ref<Ym_Food> food, Ym_DeviceTool_Status status, bool ani) {
    food->m_DeviceTool = this;
    m_Food = std::move(food);
    Status = status;
    m_Food->OnRefreshFoodObject(ani);
}

void Ym_DeviceTool::OnStartCookingNewFood(Ref<Ym_Food> food, const CF5* recipe) {
    food->SetRecipe(recipe);
    Take(std::move(food), Cooking1, true);
    if (m_ToolObject && recipe) m_ToolObject->OnStartCooking(float(recipe->ts1));
}

void Ym_DeviceTool::OnStorageFood(Ref<Ym_Food> food) { Take(std::move(food), Cooking1_DonePre, true); }

void Ym_DeviceTool::OnChangeFood(int targetId) {
    if (!m_Food) return;
    m_Food->ChangeFood(targetId, 1);
    Status = Cooking1_DonePre;
}

void Ym_DeviceTool::RestFoodStatus() {
    if (!m_Food) return;
    if (Status == Cooking2_Done) Status = Cooking2;
    if (Status == Cooking2) m_Food->ResetCooking2Progress();
}
