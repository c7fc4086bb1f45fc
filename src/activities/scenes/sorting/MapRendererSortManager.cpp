#include "activities/scenes/sorting/MapRendererSortManager.h"

#include "ui/looks/Ym2DSortEntityManager.h"

constexpr float FrontDepth = 500, DepthStep = 10;
constexpr int FramesBetweenSearches = 5;

void MapRendererSortManager::Update() {
    if (++m_Frame % FramesBetweenSearches == 0) UpdateAll_2DSortEntity();
    OnSortEntity(m_SortEntities);
}

void MapRendererSortManager::UpdateOrder() {
    UpdateAll_2DSortEntity();
    OnSortEntity(m_SortEntities);
}

void MapRendererSortManager::SortingOnce() {
    if (auto* manager = Scene::Find<MapRendererSortManager>()) manager->UpdateOrder();
}

void MapRendererSortManager::UpdateSorting() {
    auto all = Scene::FindAll<MapRendererEntity>();
    OnSortEntity({all.begin(), all.end()});
}

void MapRendererSortManager::UpdateAll_2DSortEntity() {
    auto found = GetNode()->FindAllIn<MapRendererEntity>();
    m_SortEntities.assign(found.begin(), found.end());
    for (auto* background : GetNode()->FindAllIn<MapRendererEntityBackground>()) background->UpdateZ();
}

void MapRendererSortManager::OnSortEntity(const Entities& list) {
    std::vector<MapRendererEntity*> living;
    living.reserve(list.size());
    for (auto& entity : list)
        if (entity) living.push_back(entity.Get());
    Ym2DSortEntityManager<MapRendererEntity>::UpdateSorting(living);
    float depth = FrontDepth;
    for (auto entity = living.rbegin(); entity != living.rend(); ++entity, depth += DepthStep) (*entity)->SetDepth(depth);
}
