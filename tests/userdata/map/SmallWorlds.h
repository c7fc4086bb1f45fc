#pragma once
#include "config/game/AddressableAssetManager.h"
#include "Game.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

// A game with two small worlds in place of the real ones. Each kitchen has two stages of three levels, and each level
// a key: the third of a stage at its second star, the others at their first. Kitchen 1-3 is closed.
class SmallWorlds : public Game {
protected:
    SmallWorlds() {
        Await(AddressableAssetManager::Instance().LoadTables());
        Map().Init(
            {{.world_id = 1}, {.world_id = 2}},
            {{.world = 1, .kitchen = 1}, {.world = 1, .kitchen = 2}, {.world = 1, .kitchen = 3, .closed = 1}, {.world = 2, .kitchen = 1}});
        Fill(World(1), 2, 1);
        Fill(World(2), 1, 121);
        Map().SetCurrentMapWorldConfig(World(1));
    }

    static MapDataManager& Map() { return MapDataManager::Instance(); }
    static GUserMapData& Store() { return GUserMapData::Instance(); }
    static MapWorld& World(int id = 1) { return *Map().GetWorld(id); }
    static MapLevel& Level(int kitchen, int level) { return *World().GetLevelCfg(kitchen, level); }
    static std::string Name(MapLevel* level) { return level ? level->GetLevelString() : "none"; }
    static bool Jump(MapPlace to, bool three = false) {
        return Await(Map().JumpToLevle(to, {.back = true, .preLevelAllThreeStar = three}));
    }

private:
    static void Fill(MapWorld& world, int kitchens, int firstLevel) {
        std::vector<MapStageConfig> stages;
        std::vector<MapLevelConfig> levels;
        for (int kitchen = 1; kitchen <= kitchens; ++kitchen) {
            for (int first : {1, 4})
                stages.push_back({.id = int(stages.size()) + 1,
                                  .kitchen_id = kitchen,
                                  .key_count = 3,
                                  .coin = 50,
                                  .MinLevel = first,
                                  .MaxLevel = first + 2});
            for (int level = 1; level <= 6; ++level)
                levels.push_back({.level = firstLevel++,
                                  .kitchen = kitchen,
                                  .kitchen_level = level,
                                  .key_count_lv1 = level % 3 != 0,
                                  .key_count_lv2 = level % 3 == 0});
        }
        world.Attach(stages, levels);
    }
};
