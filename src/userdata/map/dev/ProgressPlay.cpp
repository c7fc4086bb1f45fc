#include "userdata/map/dev/ProgressPlay.h"

#include "engine/dev/Play.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

static auto& CatchUps() {
    static std::vector<void (*)(const MapPlace&)> all;
    return all;
}
AfterReached::AfterReached(void (*catchUp)(const MapPlace&)) { CatchUps().push_back(catchUp); }

static MapPlace PlaceOf(const std::string& name) {
    MapPlace place;
    if (std::sscanf(name.c_str(), "%d-%d-%d", &place.world, &place.kitchen, &place.level) != 3) Play::Fail("a level is written like 1-2-9");
    return place;
}

static void Jump(Play& play, MapPlace place, bool three) {
    MapDataManager& map = MapDataManager::Instance();
    if (!map.IsKitchenOpened(place.world, place.kitchen)) Play::Fail("that kitchen is closed");
    Task<bool> jump = map.JumpToLevle(place, {.back = true, .preLevelAllThreeStar = three, .updateCurrentWorldInfo = true});
    if (!play.WaitFor([&] { return jump.Done(); }, 5) || !jump.await_resume()) Play::Fail("there is no such level");
    GUserData::Instance().SetPlayedStartVideo(true);
    for (auto catchUp : CatchUps()) catchUp(place);
}

// The last level of the last open kitchen is won, and its box is taken.
static void CompleteAll(Play& play) {
    MapDataManager& map = MapDataManager::Instance();
    MapWorld& world = *map.GetWorld(map.GetLastOpenedWorldID());
    auto kitchen = std::find_if(world.KitchenConfigs.rbegin(), world.KitchenConfigs.rend(), std::mem_fn(&MapKitchen::IsKitchenOpened));
    Jump(play, {world.world_id, kitchen->kitchen, 1}, true); // which loads its levels
    int last = 1;
    while (kitchen->GetLevelConfig(last + 1)) ++last;
    Jump(play, {world.world_id, kitchen->kitchen, last}, true);
    for (int star = 1; star <= GUserMapData::MostStars; ++star) kitchen->GetLevelConfig(last)->UnlockToStarGrade(star);
    for (MapStage& stage : kitchen->StageConfigs) stage.SetAwardObtained(true);
    world.AdjustCurrentKeyCount();
    GUserMapData::Instance().UpdateCurrentKeyAnimationLevelRecord(0);
}

static const PlayCommand reached("reached", "W-K-L|all [three]",
                                 "that level is next on the map; those before it have their keys, or three stars",
                                 [](Play& play, const PlayWords& words) {
                                     if (words.size() > 1 && words[1] != "three") Play::Fail("it is written like: reached 1-2-9 three");
                                     play.WaitFor([] { return !MapDataManager::Instance().WorldConfigs().empty(); }, 5);
                                     if (words[0] == "all") CompleteAll(play);
                                     else Jump(play, PlaceOf(words[0]), words.size() > 1);
                                 });

static const MapLevel& LoadedLevel(const std::string& name) {
    MapPlace place = PlaceOf(name);
    MapLevel* level = MapDataManager::Instance().GetLevelCfg(place.world, place.kitchen, place.level);
    if (!level) Play::Fail("no level \"" + name + "\"");
    return *level;
}

static const PlayCommand graded("graded", "W-K-L STARS", "a level gets these stars, as by a win that pays nothing",
                                [](Play&, const PlayWords& words) {
                                    LoadedLevel(words[0]).UnlockToStarGrade(int(Play::Number(words[1])));
                                });

static const PlayCommand pink("pink", "W-K-L", "chance has made this level with three stars the pink one",
                              [](Play&, const PlayWords& words) {
                                  const MapLevel& level = LoadedLevel(words[0]);
                                  GUserMapData::Instance().UpdatePinkLevelRecord(level.WorldId, level.kitchen, level.GetLevelString());
                              });
