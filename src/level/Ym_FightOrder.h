#pragma once
#include "engine/Component.h"
#include "engine/Enum.h"

#include <array>

class Ym_Customer;
class Ym_FightDataManager;
class Ym_Food;

#define SERVE_FLAGS(X) \
    X(WaitServe, 0) /* still wanted */ \
    X(MarkServe, 1) /* one is in the air */ \
    X(MarkFinish, 2) /* arrived; its tick shows */ \
    X(ServeFinish, 3)
NAMED_ENUM(Ym_MonoUIFood_ServeFlag, SERVE_FLAGS)

// A dish in an order bubble.
class Ym_MonoUIFood final : public Component {
    COMPONENT(Ym_MonoUIFood)
public:
    int Id = 0;
    Ym_MonoUIFood_ServeFlag ServeFlag = Ym_MonoUIFood_ServeFlag::WaitServe;
};

// The bubble over one of the four places: what is still wanted, what is in the air, and when it is all there.
class Ym_FightOrder final : public Component {
    COMPONENT(Ym_FightOrder)
public:
    static constexpr float OpenSeconds = 0.5f, FlySeconds = 0.2f, TickSeconds = 0.6f;

    int PositionIndex = 0;
    std::vector<Ref<Ym_MonoUIFood>> m_FightOrderFoodList;

    void Init(Ym_FightDataManager& level, int position);
    void SetFood(const std::array<int, 3>& foods);
    void Show(bool init, Ym_Customer& customer); // takes dishes once it is open
    void Hide(bool immediate);
    void OnUpdateUI(); // a bubble whose dishes are all there closes
    void OnUpdatePatience(float patience, float percent);

    bool HasRequestFood() const { return Any({Ym_MonoUIFood_ServeFlag::WaitServe}); }
    bool HasRequestFoodOrAnimation() const { return Any({Ym_MonoUIFood_ServeFlag::WaitServe, Ym_MonoUIFood_ServeFlag::MarkServe}); }
    bool IsOrderCompleted() const { return !HasRequestFoodOrAnimation(); }
    bool Completed() const { return IsOrderCompleted() && !Any({Ym_MonoUIFood_ServeFlag::MarkFinish}); }
    bool WantFood(int foodId) const { return m_OrderShowAniCompleted && GetServeFoodById(foodId); }
    Ym_MonoUIFood* GetServeFoodById(int foodId) const;
    Ym_MonoUIFood* GetWaitServeFood() const;
    std::vector<int> GetServeFoodList() const;

    void OnServeFood(Ym_Food& food);
    void OnTriggerServeOrderGood();
    void OnComplete();
    void OnDestroy() override;

private:
    Ym_FightDataManager* m_Level = nullptr;
    Ref<Ym_Customer> m_Customer;
    bool m_OrderShowAniCompleted = false;
    int m_Showing = 0; // each wait belongs to one showing

    bool Any(std::initializer_list<Ym_MonoUIFood_ServeFlag> flags) const;
    void After(float seconds, std::function<void()> call);
    void Arrive(Ym_MonoUIFood& dish, int foodId, bool more);
};
