#pragma once
#include "config/levels/CF0_6.h"
#include "engine/scene/Component.h"

class Puppet;

enum class CustomerAct { Walk, Idle, Pass, Happy, Angry, AngryAtOnce, LeaveHappy, LeaveAngry, Leave };

// Plays what a customer does, with the animations that the table of looks names for him. Standing, he passes the time now and then.
class Ym_FightCustomerAnimator final : public Component {
    COMPONENT(Ym_FightCustomerAnimator)
public:
    void Init(int customerId);
    void Play(CustomerAct act);
    void SetDirection(int x); // 1 right, -1 left
    void Update() override;

private:
    const CF0_6* m_Cfg = nullptr;
    Ref<Puppet> skeletonAnimation;
    float m_IdleDelayTick = 0; // until he passes the time
};
