#pragma once
#include "engine/scene/Node.h"

// A point of the ways through a scene. List the way back first: it is taken only where there is no other.
class RoleMoveRoadPointTest final : public Component {
    COMPONENT(RoleMoveRoadPointTest)
public:
    std::vector<Ref<Node>> m_LinkedRouadPointList; // their nodes: a round of points would keep itself in memory

    void AddLinkedPoint(RoleMoveRoadPointTest& rp) { m_LinkedRouadPointList.emplace_back(rp.GetNode()); }
    void Describe(Fields& f) override;
};

// Somebody who strolls from point to point. Draw them looking to the left.
class RoleMoveControllerTest final : public Component {
    COMPONENT(RoleMoveControllerTest)
public:
    Ref<RoleMoveRoadPointTest> m_RoadPoint, m_CurrentRoad; // the first one, and where they are going
    float speed = 0.01f;                                   // units a second

    void Describe(Fields& f) override;
    void Update() override;
};
