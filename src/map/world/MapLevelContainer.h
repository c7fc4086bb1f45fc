#pragma once
#include "engine/scene/Node.h"

// Spreads a kitchen's levels evenly along the MapRoad of its node, as copies of one level node.
class MapLevelContainer final : public Component {
    COMPONENT(MapLevelContainer)
public:
    int StartLevel = 1, m_Count = 0; // counted through the whole game
    float LevelDistance = 0.9f;      // no two may stand closer; the content check watches that
    float m_Before = 0, m_After = 0; // units of the road that stay free at its ends
    Ref<Node> m_Pattern;             // inactive

    std::vector<glm::vec2> Places() const; // in its node's space

    void Describe(Fields& f) override;
    void Awake() override;
};
