#include "userdata/player/Progress.h"

#include "engine/core/Service.h"

std::optional<MapPlace> MapPlace::Latest() {
    auto* map = Service<MapProgress>::Get();
    return map ? Read(map->GetLatestLevel()) : MapPlace();
}

std::optional<MapPlace> MapPlace::Read(const std::string& text) {
    MapPlace place;
    if (std::sscanf(text.c_str(), "%d_%d_%d_%d", &place.world, &place.kitchen, &place.level, &place.stars) < 3) return std::nullopt;
    return place;
}
