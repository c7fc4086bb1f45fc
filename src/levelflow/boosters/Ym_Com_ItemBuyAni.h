#pragma once
#include "engine/scene/Node.h"

class Picture;

// A bought booster swells where it was sold, and flies into its card.
class Ym_Com_ItemBuyAni final : public Component {
    COMPONENT(Ym_Com_ItemBuyAni)
public:
    void SetIcon(Picture* icon);
    void FlyTo(glm::vec2 start, Node& target, float speed); // flights a second
    void SetCompletedTrigger(std::function<void()> call) { m_OnCompletedCallback = std::move(call); }
    void Update() override;

private:
    Ref<Node> m_Target;
    std::function<void()> m_OnCompletedCallback;
    glm::vec2 m_StartPos{0}; // in the world
    float m_Tick = 0, m_Speed = 1;
};
