#pragma once
#include "engine/scene/Node.h"
#include "ui/looks/Ym2DSortEntity.h"

// Stays at a fixed distance before or behind the entity that lists it.
class MapRendererLinkedEntity final : public Component {
    COMPONENT(MapRendererLinkedEntity)
public:
    float m_ZOffset = -5; // entities stand 10 apart

    void Describe(Fields& f) override;
};

// Something in an event's scene that a MapRendererSortManager gives its depth.
class MapRendererEntity : public Ym2DSortEntity {
    COMPONENT(MapRendererEntity)
public:
    std::vector<Ref<MapRendererLinkedEntity>> m_LinkedEntityList;

    void SetDepth(float z);
    void UpdateLinkedEntity();

    void Describe(Fields& f) override;
};

// Lies behind all that is sorted.
class MapRendererEntityBackground final : public Component {
    COMPONENT(MapRendererEntityBackground)
public:
    static constexpr float BackgroundZLayer = 8000;

    void UpdateZ();
    void Awake() override { UpdateZ(); }
};

// Words in a scene lie on the map's layer.
class MapSceneText final : public Component {
    COMPONENT(MapSceneText)
public:
    void Awake() override { GetNode()->SetLayer(Layer::Map); }
};
