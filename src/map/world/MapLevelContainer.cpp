#include "map/world/MapLevelContainer.h"

#include "engine/scene/Fields.h"
#include "engine/scene/Template.h"
#include "map/scenery/MapRoad.h"

void MapLevelContainer::Describe(Fields& f) {
    f("StartLevel", &StartLevel), f("count", &m_Count), f("LevelDistance", &LevelDistance);
    f("before", &m_Before), f("after", &m_After), f("pattern", &m_Pattern);
}

std::vector<glm::vec2> MapLevelContainer::Places() const {
    const MapRoad* road = GetNode()->Get<MapRoad>();
    if (!road) return {};
    const float step = (road->Length() - m_Before - m_After) / float(std::max(1, m_Count - 1));
    std::vector<glm::vec2> places;
    for (int i = 0; i < m_Count; ++i) places.push_back(road->PlaceAt(m_Before + step * float(i)));
    return places;
}

void MapLevelContainer::Awake() {
    if (!m_Pattern) return;
    int number = StartLevel;
    for (glm::vec2 place : Places()) {
        Node* level = Copy(*m_Pattern, GetNode());
        level->SetName(std::to_string(number++));
        level->SetPosition(place);
        level->SetActive(true);
    }
}
