#pragma once
#include "activities/scenes/sorting/MapRendererEntity.h"

// Keeps the entities below its node in their order, in each frame: depths of 500, 510, 520 … from front to back.
class MapRendererSortManager final : public Component {
    COMPONENT(MapRendererSortManager)
public:
    using Entities = std::vector<Ref<MapRendererEntity>>;

    void UpdateOrder();          // at once, with those that have just come
    static void SortingOnce();   // the same, by the scene's manager if it has one
    static void UpdateSorting(); // all of the scene, below a manager or not
    static void OnSortEntity(const Entities& list);

    void Start() override { UpdateOrder(); }
    void Update() override;

private:
    Entities m_SortEntities;
    int m_Frame = 0;

    void UpdateAll_2DSortEntity();
};
