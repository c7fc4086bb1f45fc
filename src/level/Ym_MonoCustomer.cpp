/*
 * Records a customer's act and turns the figure by mirroring its node.
 */
#include "level/Ym_MonoCustomer.h"

#include "engine/Node.h"

void Ym_MonoCustomer::Show(CustomerAct act, int direction) {
    Act = act;
    if (direction) Face(direction);
}

void Ym_MonoCustomer::Face(int direction) {
    glm::vec3 scale = GetNode()->Scale();
    // Taking the absolute value first keeps a second turn to the left from flipping back.
    GetNode()->SetScale({std::abs(scale.x) * float(direction), scale.y, scale.z});
}
