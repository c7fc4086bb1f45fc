#include "engine/dev/Play.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

static const PlayCommand reached("reached", "W-K-L [three]",
                                 "that level is next on the map; those before it have their keys, or three stars",
                                 [](Play& play, const PlayWords& words) {
                                     MapPlace place;
                                     if (std::sscanf(words[0].c_str(), "%d-%d-%d", &place.world, &place.kitchen, &place.level) != 3 ||
                                         (words.size() > 1 && words[1] != "three"))
                                         Play::Fail("it is written like: reached 1-2-9 three");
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
