#include "activities/scenes/sorting/RoleMoveControllerTest.h"

#include "engine/core/Random.h"
#include "engine/frame/Time.h"
#include "engine/scene/Fields.h"

#include <glm/geometric.hpp>

constexpr float OnTheSpot = 0.00001f, Arrived = 0.2f;

void RoleMoveRoadPointTest::Describe(Fields& f) { f("m_LinkedRouadPointList", &m_LinkedRouadPointList); }
void RoleMoveControllerTest::Describe(Fields& f) { f("m_RoadPoint", &m_RoadPoint), f("speed", &speed); }

void RoleMoveControllerTest::Update() {
    if (!m_CurrentRoad) m_CurrentRoad = m_RoadPoint;
    if (!m_CurrentRoad) return;
    Node& role = *GetNode();
    const glm::vec2 place = role.WorldPosition(), way = glm::vec2(m_CurrentRoad->GetNode()->WorldPosition()) - place;
    const float distance = glm::length(way);
    const glm::vec2 step = distance > OnTheSpot ? way / distance * speed * Time::Delta() : glm::vec2(0);
    role.SetWorldPosition(place + step);
    role.SetScale({step.x > 0 ? -1 : 1, role.Scale().y, role.Scale().z});

    auto& next = m_CurrentRoad->m_LinkedRouadPointList;
    if (distance >= Arrived || next.empty()) return;
    const Ref<Node>& point = next[next.size() == 1 ? 0 : Random::Shared().Range(1, int(next.size()))];
    if (point) m_CurrentRoad = point->Get<RoleMoveRoadPointTest>();
}
