#pragma once
#include "engine/scene/Node.h"

#include <functional>

// Takes the picture that it joins to a target, tells whoever waits there, and removes it. The kinds below differ in their way.
// A flight is a picture: when something counts is decided by the level's ticks.
class Ym_FightFlyAni : public Component {
    COMPONENT(Ym_FightFlyAni)
public:
    void SetTarget(Node& target, glm::vec2 control1, glm::vec2 control2, float speed = 1); // flights a second
    void SetScale(glm::vec2 from, glm::vec2 to) { SetScale(from, to, to); }
    void SetScale(glm::vec2 from, glm::vec2 to, glm::vec2 onTheWay) { m_StartScale = from, m_TargetScale = to, m_WayScale = onTheWay; }
    void SetCompletedTrigger(std::function<void()> call) { m_OnCompletedCallback = std::move(call); }
    void Update() override;

protected:
    Ref<Node> m_Target;
    std::function<void()> m_OnCompletedCallback;
    float m_Tick = 0, m_Speed = 1;
    glm::vec2 m_StartPos{0}, m_ControlPos1{0}, m_ControlPos2{0}, m_TargetPos{0}; // in the world
    glm::vec2 m_StartScale{1}, m_WayScale{1}, m_TargetScale{1};
    bool m_Follows = true; // the target may move
    bool m_Eased = false;  // slow at both ends
};

// Straight on, slow at both ends: an icon takes its place in the bar above.
class Ym_FightInIconAni final : public Ym_FightFlyAni {
    COMPONENT(Ym_FightInIconAni)
public:
    void SetTarget(Node& target, float speed = 3);
};

// Dips on its way: an item is handed to a customer.
class Ym_FightItemUseAni final : public Ym_FightFlyAni {
    COMPONENT(Ym_FightItemUseAni)
public:
    void SetTarget(Node& target, float speed = 3);
};

// Swings out to the right and comes in from the left, in its own size: a coin or a like goes to the bar above.
class Ym_FightTargetIconAni final : public Ym_FightFlyAni {
    COMPONENT(Ym_FightTargetIconAni)
public:
    void SetTarget(Node& target, float speed, bool eased = false);
};

// Darts into an order's icon and ends up lying on it.
class Ym_FightOrderItemAni final : public Ym_FightFlyAni {
    COMPONENT(Ym_FightOrderItemAni)
public:
    void SetTarget(Node& icon, float speed = 5);
};
