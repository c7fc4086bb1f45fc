/*
 * Keeps a food's id, cooking clock, stack and exit flags, and builds a view to match. Cooking,
 * burning and ChangeFood swap the id through Become, then call OnUpdateMonoFood, which drops a
 * view of another id and makes the new one. Both cooking phases share the clock in m_Ticks, as
 * Become restarts it. The Trigger methods only take a unit off a stack or set a flag; OnDestory
 * does the removal.
 */
#include "level/rules/Ym_Food.h"

#include "engine/core/Service.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"
#include "level/rules/Ym_Device.h"
#include "level/rules/Ym_FightDataManager.h"

namespace {
struct FoodCounter {
    int next = 1;
};
} // namespace

Ym_Food::Ym_Food(Ym_FightDataManager& level, int id, int lv) : Lv(lv), m_Level(level) {
    int& next = Instances::Of<FoodCounter>().next;
    InstanceId = next;
    next = next < 9999 ? next + 1 : 1;
    Become(id);
}

// Leaves the recipe and the view as they were: callers clear m_Recipe where it no longer applies,
// and refresh the view themselves.
void Ym_Food::Become(int id) {
    Id = id;
    Cfg = m_Level.Tables().GetFoodCfgById(id);
    m_Ticks = 0;
}

// ---------------------------------------------------------------- cooking

void Ym_Food::OnUpdate(float ticks) {
    if (m_IsDiscardFlag) return;
    // Retries the view on each step, since the slot's view or the stage may have been absent
    // before. With a matching view in place the call returns early.
    OnUpdateMonoFood(false, nullptr, 1, false);
    // Super cooking pins the clock at 0, so the food never reaches its burning time.
    m_Ticks = m_SuperCookFlag ? 0 : m_Ticks + ticks * m_GuideSpeedup;
}

void Ym_Food::SetRecipe(const CF5* recipe) {
    m_Recipe = recipe;
    m_Ticks = 0;
}

float Ym_Food::Cooking1Progress() const {
    if (!m_Recipe) return 0;
    // A recipe without a time counts as complete, which also avoids a division by zero. With ts1
    // at 4000, 120 ticks are 2000 ms and give 50.
    return m_Recipe->ts1 < 1 ? 100 : std::min(100.f, float(CookingTime()) * 100 / float(m_Recipe->ts1));
}

// Milliseconds over ten times the seconds is already a percentage: 5000 ms of a 10 s limit is 5000
// / 100 = 50.
float Ym_Food::Cooking2Progress() const { return std::min(100.f, float(CookingTime()) / float(m_Level.Cook2TimeSeconds * 10)); }
bool Ym_Food::IsCooking2Completed() const { return CookingTime() >= m_Level.Cook2TimeSeconds * 1000; }

// The recipe says what it becomes and where: a result for another device is handed over inside
// OnUpdateMonoFood. The booster is looked up anew for the phase that follows.
void Ym_Food::FoodCooked(bool playScaleEffect, bool playParticalEffect) {
    m_TriggerPlayParticalEffect |= playParticalEffect;
    m_RestoreId = 0;
    bool pop = !m_Recipe || m_Recipe->td > 0;
    if (m_Recipe) Become(m_Recipe->fr);
    m_SuperCookFlag = m_Level.Items.IsUsingItem(Enum_CD0_GConfig_data::超级炊具);
    OnUpdateMonoFood(playScaleEffect || pop, m_Recipe, 1, false);
}

void Ym_Food::FoodOverCooked() {
    if (Cfg) {
        // Must be kept before Become overwrites Id; ResetCooking2Progress goes back to it.
        m_RestoreId = Id;
        Become(Cfg->d);
    }
    OnUpdateMonoFood(false, nullptr, 1, false);
    if (auto action = std::exchange(m_TouchOnceActionError, nullptr)) action();
}

void Ym_Food::ResetCooking2Progress() {
    // The remembered id works once. A food that hasn't burnt only has its clock restarted.
    if (int id = std::exchange(m_RestoreId, 0)) ChangeFood(id, 1);
    m_Ticks = 0;
}

void Ym_Food::ChangeFoodProgress1() {
    auto& foods = m_Level.Tables().m_CF4_Food->data;
    auto before = std::ranges::find(foods, Id, &CF4::d);
    if (before == foods.end()) return;
    Id = before->id;
    m_Ticks = 0;
}

// With a limit of 10 s the clock jumps to 480 ticks, which is 8000 ms.
void Ym_Food::SetCooking2ProgressGuideCookout() { m_Ticks = float((m_Level.Cook2TimeSeconds - 2) * 60); }

void Ym_Food::ChangeFood(int id, int foodCount) {
    m_Recipe = nullptr;
    Become(id);
    OnUpdateMonoFood(true, nullptr, foodCount, true);
}

void Ym_Food::OnRefreshFoodObject(bool ani) {
    if (!m_IsDiscardFlag) OnUpdateMonoFood(ani, nullptr, 1, false);
}

// ---------------------------------------------------------------- leaving

int Ym_Food::StackCount() const { return m_FoodObject ? m_FoodObject->StackCount : 1; }
int Ym_Food::GetMaxSize() const { return std::max(1, m_Level.Tables().GetDynamicParamInt("sc", Id)); }
bool Ym_Food::CanStack(int count) const {
    // With a maximum of 5 and 4 in the stack, one more fits and two don't.
    return !Leaves() && m_FoodObject && m_FoodObject->Stackable && m_FoodObject->StackCount + count <= GetMaxSize();
}
void Ym_Food::SetStackCount(int count) {
    if (!m_FoodObject) return;
    m_FoodObject->StackCount = count;
    m_FoodObject->Init({});
}

// False means nothing was taken, because there is no stack or only its last unit; the caller then
// flags the whole food.
bool Ym_Food::TakeOneOfStack() {
    if (!m_FoodObject || !m_FoodObject->Stackable || m_FoodObject->StackCount < 2) return false;
    SetStackCount(m_FoodObject->StackCount - 1);
    return true;
}

void Ym_Food::TriggerDestory() {
    if (!TakeOneOfStack()) m_IsDestoryFlag = true;
}

void Ym_Food::TriggerServe() {
    if (!TakeOneOfStack()) m_IsServeFlag = true;
}

// Unlike the two above, it takes the whole stack at once, and OnUpdate does nothing from then on.
bool Ym_Food::TriggerDiscard() {
    if (!Cfg || Cfg->t != 1) return false;
    return m_IsDiscardFlag = true;
}

void Ym_Food::OnDestory() {
    if (m_FoodObject) m_FoodObject->GetNode()->Destroy();
    Destroy();
}

// ---------------------------------------------------------------- lessons

void Ym_Food::SetTouchActionOnce(std::function<void()> action, bool all) {
    m_TouchOnceAction = std::move(action);
    if (!m_DeviceTool) return;
    // The Ref keeps the food alive as long as the slot holds this action.
    m_DeviceTool->SetTouchActionOnce([food = Ref<Ym_Food>(this)] { food->OnTouchAction(); });
    if (all) m_DeviceTool->Device().TouchActionOnceAll = true;
}

void Ym_Food::OnTouchAction() {
    // The touch came before the burning, so the action for that case is dropped. This goes first,
    // as the touch action may set a new one.
    m_TouchOnceActionError = nullptr;
    if (auto action = std::exchange(m_TouchOnceAction, nullptr)) action();
}

// ---------------------------------------------------------------- scripts

void Ym_Food::Visual_ChangeFood(int id, int foodCount) {
    m_Recipe = nullptr;
    Become(id);
    m_TriggerPlayParticalEffect = std::exchange(Visual_ItemEffect, false);
    OnUpdateMonoFood(false, nullptr, foodCount, true);
    Visual_PlaySound();
}

void Ym_Food::UpdateSubfood(int foodId, int side) {
    // Gathered before Become overwrites Id: food 10 showing 7, with side 3 and plate 20, gives 10,
    // 3, 20, 7.
    std::vector<int> parts{Id, side, foodId};
    std::ranges::copy(ShownParts(), std::back_inserter(parts));
    m_Recipe = nullptr;
    Become(foodId);
    if (!m_FoodObject) return;
    // The kept view takes the new id, or OnUpdateMonoFood would replace it.
    m_FoodObject->Id = foodId;
    m_FoodObject->Init(parts);
}

std::span<const int> Ym_Food::ShownParts() const { return m_FoodObject ? m_FoodObject->ShownParts() : std::span<const int>(); }

void Ym_Food::Visual_MinusCount(int count) {
    // Taking 2 of 5 leaves 3; taking 2 of 2 removes the food.
    if (m_FoodObject && m_FoodObject->Stackable && StackCount() > count) SetStackCount(StackCount() - count);
    else TriggerDestoryAll();
}

void Ym_Food::Visual_PlaySound() const {
    if (Cfg) m_Level.PlayFoodSound(Id);
}

// ---------------------------------------------------------------- its view

void Ym_Food::OnUpdateMonoFood(bool playAniEffect, const CF5* recipe, int foodCount, bool update) {
    if (m_FoodObject && m_FoodObject->Id != Id) {
        m_FoodObject->GetNode()->Destroy();
        m_FoodObject = nullptr;
    }
    if (recipe && recipe->td > 0) { // the result belongs on another device
        // ChangeFood calls back in here without a recipe, so this goes only one level deep.
        if (recipe->td == DeviceId) return ChangeFood(recipe->fr, 1);
        Ym_Device* target = m_Level.GetDeviceById(recipe->td);
        if (!target) return;
        if (target->CanStorageFood(recipe->fr)) target->AddFood(recipe->fr, std::max(1, recipe->frc), m_TriggerPlayParticalEffect);
        return TriggerDestory(); // a full target loses it
    }
    // Ordinary steps end here; an existing view is shown again only for a caller that sets
    // `update`.
    if (m_FoodObject && !update) return;
    Node* storage = m_DeviceTool && m_DeviceTool->m_ToolObject ? m_DeviceTool->m_ToolObject->Storage() : nullptr;
    // The particle flag isn't used up on this way out, so the effect waits until there is a view.
    if (!storage || !m_Level.Stage()) return;
    bool made = !m_FoodObject;
    std::vector<int> sides; // none: as its look has them
    if (made) {
        m_FoodObject = m_Level.Stage()->MakeFood(Id, *storage, sides);
        if (!m_FoodObject) return;
        m_FoodObject->m_Food = this;
    }
    m_FoodObject->Show(foodCount, sides, playAniEffect, std::exchange(m_TriggerPlayParticalEffect, false));
    if (!made || !Cfg) return;
    m_FoodObject->AddEffect(Cfg->cef);
    m_Level.PlayFoodSound(Id);
}
