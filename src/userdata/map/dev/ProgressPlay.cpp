#include "engine/dev/Play.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

static MapPlace PlaceOf(const std::string& name) {
    MapPlace place;
    if (std::sscanf(name.c_str(), "%d-%d-%d", &place.world, &place.kitchen, &place.level) != 3) Play::Fail("a level is written like 1-2-9");
    return place;
}
#include "userdata/player/GUserData.h"

static const PlayCommand reached("reached", "W-K-L [three]",
                                 "that level is next on the map; those before it have their keys, or three stars",
                                 [](Play& play, const PlayWords& words) {
                                     MapPlace place = PlaceOf(words[0]);
                                     if (words.size() > 1 && words[1] != "three") Play::Fail("it is written like: reached 1-2-9 three");
                                     play.WaitFor([] { return !MapDataManager::Instance().WorldConfigs().empty(); }, 5);
                                     MapDataManager& map = MapDataManager::Instance();
                                     if (!map.IsKitchenOpened(place.world, place.kitchen))
                                         Play::Fail("the kitchen of " + words[0] + " is closed");
                                     auto jumped = std::make_shared<std::optional<bool>>();
                                     Go([&map, jumped, place, three = words.size() > 1]() -> Task<> {
                                         *jumped = co_await map.JumpToLevle(
                                             place, {.preLevelAllThreeStar = three, .updateCurrentWorldInfo = true});
                                     }).Forget();
                                     if (!play.WaitFor([&] { return jumped->has_value(); }, 5) || !**jumped)
                                         Play::Fail("no level \"" + words[0] + "\"");
                                     map.UpdateCurrentUserStayWorldId(place.world);
                                     GUserData::Instance().SetPlayedStartVideo(true);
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
