#pragma once
#include "engine/scene/Scene.h"
#include "ui/looks/Ym2DSortEntity.h"

// `withSelf`: each counts as behind itself. Entities of one height that overlap then keep the list's order; without it
// they turn round.
void Sort2DEntities(std::vector<Ym2DSortEntity*>& entities, bool withSelf);

// A slower way to break cycles, of any length. It walks the groups from an entity on; true when it met one.
bool RemoveDepInGroup(Ym2DSortEntity& entity, std::vector<Ym2DSortEntity*> path = {});
// Cuts the cycle with which the path ends where two stand farthest apart, between two points rather than at a line.
void RemoveDepList(const std::vector<Ym2DSortEntity*>& path);

// Orders entities from back to front. Only those whose areas touch are compared; a cycle is cut where it is met.
template <class T = Ym2DSortEntity>
class Ym2DSortEntityManager {
public:
    // The same list in drawing order, the first drawn first.
    static std::vector<T*>& UpdateSorting(std::vector<T*>& list) {
        std::vector<Ym2DSortEntity*> entities(list.begin(), list.end());
        Sort2DEntities(entities, false);
        list.clear();
        for (auto* entity : entities) list.push_back(static_cast<T*>(entity));
        return list;
    }
    // All active ones of the scene: their renderers get their places as sorting orders.
    static void UpdateSorting() {
        auto found = Scene::FindAll<T>();
        std::vector<Ym2DSortEntity*> entities(found.begin(), found.end());
        Sort2DEntities(entities, true);
        for (std::size_t i = 0; i < entities.size(); ++i)
            if (auto& renderer = entities[i]->m_SpriteRenderer) renderer->m_SortingOrder = int(i);
    }
};
