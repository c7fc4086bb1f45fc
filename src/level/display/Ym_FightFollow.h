#pragma once
#include "engine/scene/Node.h"

// Keeps an effect or a mark on something that moves, or whose place on the screen does.
class Ym_FightFollow final : public Component {
    COMPONENT(Ym_FightFollow)
public:
    void Follow(Node& target) {
        m_Target = &target;
        LateUpdate();
    }
    void LateUpdate() override {
        if (m_Target) GetNode()->SetWorldPosition(glm::vec2(m_Target->WorldPosition()));
    }

private:
    Ref<Node> m_Target;
};
