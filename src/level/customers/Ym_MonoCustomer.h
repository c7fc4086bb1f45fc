/*
 * Shows a customer's acts and direction through an animator that is set in Init, so Init must come
 * before Show and Face.
 */
#pragma once
#include "level/customers/Ym_FightCustomerAnimator.h"

class Ym_Customer;

// The figure of a customer.
class Ym_MonoCustomer final : public Component {
    COMPONENT(Ym_MonoCustomer)
public:
    int CustomerId = 0;
    Ym_Customer* m_Customer = nullptr;
    Ref<Ym_FightCustomerAnimator> m_Animator;

    void Init(Ym_Customer& customer);
    void Show(CustomerAct act, int direction = 0) {
        // Zero keeps the present direction.
        if (direction) Face(direction);
        m_Animator->Play(act);
    }
    void Face(int direction) { m_Animator->SetDirection(direction); }
};
