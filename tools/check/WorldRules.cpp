// Each world's template against its tables.
#include "check/Templates.h"
#include "config/map/MapKitchenConfig.h"
#include "config/map/MapLevelConfig.h"
#include "map/camera/MapBackground.h"
#include "map/scenery/MapRoad.h"
#include "map/world/MapKitchenItem.h"
#include "map/world/MapLevelContainer.h"

#include <glm/geometric.hpp>

namespace {

constexpr float RoadReach = 2.6f; // from y = 0, where the camera jumps to
// Half the height, 5.5, must be covered both above and below y = 0. EndMargin is the ground that
// must be left beyond a level on either side.
constexpr float TabletHeight = 11, EndMargin = 2;

struct World {
    Check& check;
    int id;
    std::string key;
    // Belongs to the template, which must stay loaded as long as this World is in use.
    const Node& root;

    template <class... Args>
    void Say(fmt::format_string<Args...> text, Args&&... args) const {
        check.Say(key, fmt::format(text, std::forward<Args>(args)...));
    }
    // Nodes are told apart by name: kitchen 3 is the node with a T that is called exactly "3".
    template <class T>
    bool Has(int number) const {
        return std::ranges::any_of(root.FindAllIn<T>(Search::BelowStart),
                                   [&](T* one) { return one->GetNode()->Name() == std::to_string(number); });
    }
};

// Follows the stretches of road in the order in which they are found and returns each level's
// place in the world, which the two checks below build on.
std::map<int, glm::vec2> CheckRoad(const World& world) {
    std::map<int, glm::vec2> levels;
    // Empty until the first stretch has been measured, so that one can't have a gap before it.
    std::optional<glm::vec2> end;
    for (auto* stretch : world.root.FindAllIn<MapLevelContainer>(Search::BelowStart)) {
        const Node& node = *stretch->GetNode();
        const MapRoad* road = node.Get<MapRoad>();
        // The stretch is left out before its points are used. end and levels stay as they were, so
        // the next one is compared with the last good stretch.
        if (!road || road->m_Points.size() % 2 || !stretch->m_Pattern) {
            world.Say("{} needs a MapRoad with pairs of numbers, and a pattern", node.Name());
            continue;
        }
        if (end && glm::distance(*end, node.ToWorld(road->PlaceAt(0))) > 0.01f) world.Say("the road has a gap before {}", node.Name());
        end = node.ToWorld(road->PlaceAt(road->Length()));
        // Levels are counted on from here, one for each place. If the stretch before ended with
        // level 10, this one must start at 11.
        int number = stretch->StartLevel;
        if (!levels.empty() && number != levels.rbegin()->first + 1)
            world.Say("level {} doesn't follow the one before it on the road", number);
        for (glm::vec2 place : stretch->Places()) {
            // Places are given relative to the stretch. They are turned into world places first,
            // so that levels of different stretches can be compared.
            place = node.ToWorld(place);
            if (std::abs(place.y) > RoadReach) world.Say("level {} lies further than {} from y = 0", number, RoadReach);
            // Against all earlier levels, not just the last, as a winding road may come back near
            // itself. The distance is that of the present stretch.
            for (auto [other, there] : levels)
                if (glm::distance(place, there) < stretch->LevelDistance) world.Say("levels {} and {} overlap", other, number);
            levels[number++] = place;
        }
    }
    return levels;
}

// Sweeps over the ground's pictures from left to right, looking for gaps and low tiles, then makes
// sure that no level lies too near either end.
void CheckGround(const World& world, const std::map<int, glm::vec2>& levels) {
    auto* ground = world.root.FindIn<SBackground>(Search::BelowStart);
    std::vector<Box> tiles;
    if (ground)
        for (auto* tile : ground->GetNode()->FindAllIn<Renderer>(Search::BelowStart)) tiles.push_back(tile->WorldBox());
    // Also keeps tiles[0] below from being read when there are none.
    if (tiles.empty()) return world.Say("it has no SBackground with pictures");
    std::ranges::sort(tiles, {}, [](const Box& tile) { return tile.min.x; });
    const float left = tiles[0].min.x;
    float right = left;
    for (const Box& tile : tiles) {
        // right is the furthest edge so far. With tiles from -10 to 0 and from 0.5 to 10, the gap
        // is reported at x = 0.
        if (tile.min.x > right) world.Say("the ground has a gap at x = {}", right);
        if (std::min(-tile.min.y, tile.max.y) < TabletHeight / 2 - 0.01f)
            world.Say("the ground at x = {} is too low for tablets", tile.min.x);
        // The larger of both, since a wide tile may reach beyond the one that starts after it.
        right = std::max(right, tile.max.x);
    }
    for (auto [number, place] : levels)
        if (place.x < left + EndMargin || place.x > right - EndMargin) world.Say("the ground ends too near level {}", number);
}

// Looks for what the tables name: fixed nodes, a place on the road for each level, and nodes for
// this world's kitchens.
void CheckNodes(const World& world, const std::map<int, glm::vec2>& levels, const std::string& levelTable) {
    for (const char* name : {"lastStageGiftBoxPosition", "new_world", "stageGift"})
        if (!world.root.Find(name)) world.Say("it has no node \"{}\"", name);
    for (const MapLevelConfig& row : world.check.Rows<MapLevelConfig>(levelTable))
        if (!levels.contains(row.level)) world.Say("level {} has no node", row.level);
    for (const MapKitchenConfig& row : world.check.Rows<MapKitchenConfig>("Assets/Kitchen/CD/Assets/MapKitchenConfig.asset")) {
        // A closed kitchen is done if it has its closed node. Without one it is held to the same
        // rules as an open one.
        if (row.world != world.id || (row.closed && world.Has<MapKitchenItem_Closed>(row.kitchen))) continue;
        if (!world.Has<MapKitchenItem>(row.kitchen)) world.Say("kitchen {} has no node", row.kitchen);
        // The first kitchen of the first world needs no unlock position.
        if (bool first = row.world == 1 && row.kitchen == 1; !first && !world.Has<MapKitchenUnlockPosition>(row.kitchen))
            world.Say("kitchen {} has no unlock position", row.kitchen);
    }
}

const CheckRule worlds("A world has a node for each level and kitchen, along one road and on its ground", CheckRule::Slow,
                       [](Check& check) {
                           // Begins with the level tables that exist: the number matched for {0}
                           // tells which world's template belongs to each.
                           for (auto& table : Check::Find("Assets/Kitchen/GameMap/world_{0}/CD/MapLevelConfig.json")) {
                               const std::string key =
                                   fmt::format("Assets/Kitchen/GameMap/world_{}/Prefabs/world.prefab", table.numbers[0]);
                               Ref<Template> made =
                                   Assets::Exists(key) ? LoadTemplate(check, key) : nullptr; // a missing key is said elsewhere
                               if (!made) continue;
                               // Refers into made, which lives until the end of this turn of the
                               // loop.
                               const World world{check, table.numbers[0], key, made->Root()};
                               // The road comes first, since both other checks need the places
                               // that it gives.
                               const std::map<int, glm::vec2> levels = CheckRoad(world);
                               CheckGround(world, levels);
                               CheckNodes(world, levels, table.key);
                           }
                       });

} // namespace
