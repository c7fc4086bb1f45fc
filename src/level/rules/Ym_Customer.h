#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Object.h"

#include <array>
#include <functional>
#include <glm/vec3.hpp>
#include <vector>

class Node;
class Ym_FightDataManager;
class Ym_FightOrder;
class Ym_Food;
class Ym_MonoCustomer;
struct Ym_CustomerPosCfg;

#define CUSTOMER_STATES(X) \
    X(Init, 0) \
    X(MovingIn, 1) \
    X(WaitingShowOrder, 10) /* at the place; the bubble opens */ \
    X(WaitingOrder, 11) \
    X(WaitingMovingOut, 12) /* shows what it thinks of the meal */ \
    X(MovingOut, 13) \
    X(WaitDestory, 21)
NAMED_ENUM(Ym_Customer_Status, CUSTOMER_STATES)

// A customer of the running level: walks to one of four places, wants up to three dishes, and leaves happy or angry.
class Ym_Customer final : public Object {
public:
    using enum Ym_Customer_Status;
    static constexpr float BaseSpeed = 3.6f; // world units a second at speed 1
    static constexpr float MIN_SPEED = 0.75f, MAX_SPEED = 1.25f;

    int Id = 0;     // its look
    int Index = -1; // place in the queue from 1; -1: stood there before the level began
    Ym_Customer_Status Status = Init;
    float Speed = 0;            // 0: drawn when it comes in
    int OrderPositionID = 1;    // 1 to 4, left to right
    float TimeInUpdate = 0;     // seconds still to wait in the queue
    std::array<int, 3> Foods{}; // 0: none
    Ref<Ym_MonoCustomer> m_CustomerObject;
    Ref<Ym_FightOrder> m_Order; // while it is shown
    float m_Patience = 20, m_PatienceMax = 20;

    explicit Ym_Customer(Ym_FightDataManager& level) : m_Level(level) {}

    bool NeedDestory() const { return Status == WaitDestory; }
    bool IsInFight() const { return Status == MovingIn || Status == WaitingShowOrder || Status == WaitingOrder; }
    bool IsWaitingOrder() const { return Status == WaitingOrder; }
    bool HasRequestFood() const;
    bool HasWaitingOrder() const; // wants a dish, or one is in the air
    bool WantFood(int foodId) const;
    std::vector<int> WaitFoodList() const;

    void Enter();                       // the kitchen, towards its place
    void InitToWaitOrder(int patience); // stands there when the level begins
    void OnUpdate(float dt);
    void PlaceFigure(const Ym_CustomerPosCfg& screen) const;
    void ServeFood(Ym_Food& food);
    void OnServeFood(int foodId, const Node* icon); // a dish has arrived, at this icon
    void OnCheckMoreFoodPatience(bool hasMoreFood);

    void AddPatience(float seconds, bool ignoreOverflow);
    void AddPatiencePercent(float fraction, bool ignoreOverflow);
    void AddPatienceMax(float seconds);
    void TriggerPatienceUseItem(bool flag); // an item brings a dish: patience stands for up to 5 s
    void AddItemUseAddPatience(const Node& itemIcon, std::function<void(Ym_Customer&)> arrived); // the item flies to the bubble's heart

    void OnLeave();         // sent away
    void OnFightEndLeave(); // the level is over
    void OnDestory();

private:
    static constexpr float LeaveSeconds = 1; // to show what it thinks
    Ym_FightDataManager& m_Level;
    float m_Tick = 0; // of the present state
    bool m_TriggerPatienceAdd = false, m_TriggerPatienceUseItem = false;
    float m_TriggerPatienceUseItemDelay = 0;
    float X = 0, XTarget = 0;
    bool m_AngryFlag = false;

    void ShowOrder(bool init);
    void HideOrder(bool immediate);
    bool Walk(float dt); // true when it is there
    void OnUpdateWaiting(float dt);
    void LeaveAfterMeal(bool happy);
    void OnMovingOut(bool wait, int direction); // -1 left, 1 right, 0 either
};
