/*
 * Declares the component that holds a customer's current act and turns the figure to either side.
 */
#pragma once
#include "engine/Component.h"

class Ym_Customer;

enum class CustomerAct { Walk, Idle, Happy, Angry, LeaveHappy, LeaveAngry, WalkOut };

// The figure of a customer.
class Ym_MonoCustomer final : public Component {
    COMPONENT(Ym_MonoCustomer)
public:
    int CustomerId = 0;
    Ym_Customer* m_Customer = nullptr;
    CustomerAct Act = CustomerAct::Walk;

    // A direction of 0 keeps the present facing.
    void Show(CustomerAct act, int direction = 0);
    void Face(int direction); // 1 right, -1 left
};
