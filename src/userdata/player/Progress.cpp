#include "userdata/player/Progress.h"

#include "engine/core/Service.h"

std::optional<MapPlace> MapPlace::Latest() {
    auto* map = Service<MapProgress>::Get();
    if (!map) return MapPlace();
    MapPlace place;
    if (std::sscanf(map->GetLatestLevel().c_str(), "%d_%d_%d_%d", &place.world, &place.kitchen, &place.level, &place.stars) < 3)
        return std::nullopt;
    return place;
}
