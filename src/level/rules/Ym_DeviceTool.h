#pragma once
#include "engine/core/Enum.h"
#include "level/rules/Ym_Food.h"

class Ym_Device;
class Ym_MonoDeviceTool;

#define DEVICE_TOOL_STATES(X) \
    X(Idle, 0) \
    X(Cooking1, 10) \
    X(Cooking1_DonePre, 11) /* just cooked or stored; done at the next step */ \
    X(Cooking1_Done, 12) \
    X(Cooking1_Move, 13) /* a food is moving out */ \
    X(Cooking2, 20)      /* on the heat after it is done */ \
    X(Cooking2_Done, 21) /* burnt */ \
    X(Ready, 30)         /* set by scripts */ \
    X(Init, 99)
NAMED_ENUM(Ym_DeviceTool_Status, DEVICE_TOOL_STATES)

// One place on a device, where one food cooks or waits.
class Ym_DeviceTool final : public Object {
public:
    using enum Ym_DeviceTool_Status;

    Ym_DeviceTool_Status Status = Idle;
    int m_SpecialAnimationStatus = 0; // another device's animation holds this slot
    Ref<Ym_Food> m_Food;
    Ref<Ym_MonoDeviceTool> m_ToolObject;

    Ym_DeviceTool(Ym_FightDataManager& level, Ym_Device& device) : m_Level(level), m_Device(device) {}
    void Bind(Ym_MonoDeviceTool& view);

    Ym_Device& Device() const { return m_Device; }
    int DeviceId() const;
    int Order() const; // the lowest is filled first
    bool HaveFood() const { return bool(m_Food); }
    bool HaveFood(int foodId) const { return m_Food && m_Food->Id == foodId && !m_Food->Leaves(); }
    int GetFoodId() const { return m_Food ? m_Food->Id : 0; }
    bool HaveStorage() const;
    bool IsIdle() const { return Status == Idle; }

    void OnUpdate(float ticks);
    void OnUpdatePause();
    bool OnTouchDown(Ym_DeviceTool* source = nullptr); // true when it took the tap
    void OnSimTouchDown();                             // a lesson taps
    bool OnGenerateFood(int foodId);
    void OnTouchDownWithFoodMoveAnimationStart(); // a tap in two halves, for a view that first moves its food out
    bool OnTouchDownWithFoodMoveAnimationCompleted();

    void OnStartCookingNewFood(Ref<Ym_Food> food, const CF5* recipe);
    void OnStorageFood(Ref<Ym_Food> food);
    void OnChangeFood(int targetId);
    void RestFoodStatus(); // burnt and burning food is as it was when done
    void SetTouchActionOnce(std::function<void()> action) { m_TouchOnceAction = std::move(action); }
    void RunTouchActions();
    std::function<void()> TakeTouchAction() { return std::exchange(m_TouchOnceAction, nullptr); }

    // ---- for scripts, which say what cooks here, and how long
    bool Visual_OnCookFood(int foodId, int mileseconds); // a new food, in the place of what it holds
    void Visual_OnCookFood(int mileseconds);             // what it holds
    bool Visual_IsCooking1Done() const { return Status == Cooking1_Done; }
    void Visual_OnTouchOnce(Ym_DeviceTool* source);
    void ChangeStatus(Ym_DeviceTool_Status status); // only to `Ready`
    void ClearAction() { m_CookingTime = 0; }
    void PlayCookingAnimation(int milliseconds);

private:
    Ym_FightDataManager& m_Level;
    Ym_Device& m_Device;
    std::function<void()> m_TouchOnceAction;
    int m_CookingTime = 0; // milliseconds that a script gave its food

    void Take(Ref<Ym_Food> food, Ym_DeviceTool_Status status, bool ani);
    void DisposeOfFood();
    void HideProgressBar();
    bool EmptyRule(); // a slot that lost its food is idle again
    void CheckAutoServe();
    void OnUpdateIdle();
    void OnUpdateCooking(float ticks);
    void OnVisualUpdate(float ticks);
    void OnVisualUpdateCooking(float ticks);
    void OnUpdateDone(float ticks);
    void OnUpdateOvercook(float ticks);
};
