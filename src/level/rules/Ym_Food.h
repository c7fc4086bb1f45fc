#pragma once
#include "config/kitchen/CF4.h"
#include "config/kitchen/CF5.h"
#include "engine/core/Object.h"

#include <functional>
#include <map>
#include <span>

class Ym_DeviceTool;
class Ym_FightDataManager;
class Ym_MonoFood;

// A dish or ingredient in a slot. Its id changes as it cooks, burns or joins others.
class Ym_Food final : public Object {
public:
    int InstanceId; // 1 to 9999, then again from 1
    int DeviceId = 0;
    int Id = 0, Lv = 1;
    const CF4* Cfg = nullptr; // the row of `Id`
    Ym_DeviceTool* m_DeviceTool = nullptr;
    Ref<Ym_MonoFood> m_FoodObject;
    bool GuideDestory = false; // a lesson points at it: the slot keeps it although it has left

    Ym_Food(Ym_FightDataManager& level, int id, int lv);

    // ---- cooking
    void OnUpdate(float ticks);
    void SetRecipe(const CF5* recipe);
    const CF5* Recipe() const { return m_Recipe; }
    int CookingTime() const { return int(m_Ticks * 1000 / 60); } // milliseconds of the present phase
    float Cooking1Time() const { return m_Recipe ? float(m_Recipe->ts1) : float(Visual_CookMileseconds); }
    float Cooking1Progress() const; // 0 to 100, like the next
    float Cooking2Progress() const;
    bool IsCooking1Completed() const { return !m_Recipe || CookingTime() >= m_Recipe->ts1; }
    bool IsCooking2Completed() const;
    bool CanCooking1() const { return m_Recipe && m_Recipe->ts1 > 0; }
    bool CanCooking2() const { return Cfg && Cfg->d > 0; }
    bool SuperCookFlag() const { return m_SuperCookFlag; }
    void SetSuperCook(bool flag) { m_SuperCookFlag = flag; }
    void RestartTimer() { m_Ticks = 0; }
    void FoodCooked(bool playScaleEffect, bool playParticalEffect);
    void FoodOverCooked();
    void ResetCooking2Progress();
    void ChangeFoodProgress1();             // back to the first food that burns into this one; its row and its view stay
    void SetCooking2ProgressGuideCookout(); // burns in two seconds
    float GuideSpeedup() const { return m_GuideSpeedup; }
    void EnableGuideSpeed(float scale) { m_GuideSpeedup = std::max(1.f, scale); }

    void ChangeFood(int id, int foodCount); // becomes another food
    void OnRefreshFoodObject(bool ani);

    // ---- leaving the kitchen: one unit of a stack, or the food at its slot's next step
    void TriggerDestory();
    void TriggerServe();
    bool TriggerDiscard();
    void OnDestory();
    bool Leaves() const { return m_IsDestoryFlag || m_IsServeFlag || m_IsDiscardFlag; } // takes nothing any more
    bool CanServe() const { return !Leaves() && Cfg && (Cfg->s == 1 || Cfg->ServeFoodId > 0); }
    bool CanDiscard() const { return !Leaves() && Cfg && Cfg->t == 1; }

    int StackCount() const;
    bool CanStack(int count = 1) const; // its view stacks and has room
    int GetMaxSize() const;
    void SetStackCount(int count);

    // ---- one-shot actions of lessons
    void SetTouchActionOnce(std::function<void()> action, bool all);
    void SetTouchActionOnceError(std::function<void()> action) { m_TouchOnceActionError = std::move(action); }
    void OnTouchAction();

    // ---- for scripts
    int Visual_CookMileseconds = 0;
    bool Visual_ItemEffect = false; // a booster cooked it: its next change sparkles
    void Visual_ChangeFood(int id, int foodCount);
    void UpdateSubfood(int foodId, int side); // becomes a plate that shows what it showed, and the side
    std::span<const int> ShownParts() const;
    void Visual_MinusCount(int count);
    void TriggerDestoryAll() { m_IsDestoryFlag = true; }
    void Visual_PlaySound() const;
    void SetUserData(int key, int value) { UserData[key] = value; }
    int GetUserData(int key) const { return UserData.contains(key) ? UserData.at(key) : 0; }

private:
    Ym_FightDataManager& m_Level;
    const CF5* m_Recipe = nullptr;
    std::map<int, int> UserData;
    bool m_SuperCookFlag = false;
    float m_Ticks = 0;
    bool m_IsDestoryFlag = false, m_IsServeFlag = false, m_IsDiscardFlag = false;
    bool m_TriggerPlayParticalEffect = false;
    int m_RestoreId = 0; // what it was before it burnt
    float m_GuideSpeedup = 1;
    std::function<void()> m_TouchOnceAction, m_TouchOnceActionError;

    void Become(int id);
    bool TakeOneOfStack();
    void OnUpdateMonoFood(bool playAniEffect, const CF5* recipe, int foodCount, bool update);
};
