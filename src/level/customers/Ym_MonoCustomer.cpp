/*
 * Ties a figure to its customer and gets or adds the animator that Show and Face need.
 */
#include "level/customers/Ym_MonoCustomer.h"

#include "engine/scene/Node.h"
#include "level/rules/Ym_Customer.h"

void Ym_MonoCustomer::Init(Ym_Customer& customer) {
    CustomerId = customer.Id;
    m_Customer = &customer;
    m_Animator = GetNode()->GetOrAdd<Ym_FightCustomerAnimator>();
    m_Animator->Init(customer.Id);
}
