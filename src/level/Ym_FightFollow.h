#pragma once
#include "engine/Node.h"

// Keeps an effect on something that moves.
class Ym_FightFollow final : public Component {
    COMPONENT(Ym_FightFollow)
public:
    Ref<Node> m_Target;
    void LateUpdate() override {
        if (m_Target) GetNode()->SetWorldPosition(m_Target->WorldPosition());
    }
};
