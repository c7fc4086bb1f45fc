/*
 * Each time a level is left, adds one to the counts of the popup table's levels that the player
 * has reached. A level counts as entered only then, and a result that is neither a win nor a
 * failure raises that count alone.
 */
#include "economy/calendar/UserGameCountManager.h"

#include "economy/calendar/PopupManager.h"
#include "level/control/LevelFlow.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/saves/YmSaveManager.h"

#include <set>

namespace {

struct LevelCounter {
    Subscription left = Ym_FightManager::Instance().OnLeft.Add([](Ym_FightResultState result) {
        auto& counts = UserGameCountManager::Instance();
        counts.UpdateUserEnterFightCount();
        if (result == Ym_FightResultState::Win) counts.UpdateUserFightSucceedCount();
        if (result == Ym_FightResultState::Fail) counts.UpdateUserFightFailedCount();
    });
};
const AtGameStart counter([] { Instances::Of<LevelCounter>(); });

// Tuples compare from the left, so level 9 of kitchen 1 comes before level 1 of kitchen 2 in the
// same world.
auto InOrder(const MapPlace& place) { return std::tuple(place.world, place.kitchen, place.level, place.stars); }

} // namespace

// Adds nothing while there is no latest place on the map.
void UserGameCountManager::Count(Counts& counts) {
    auto latest = MapPlace::Latest();
    std::set<std::string> reached; // rows may share a level
    for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
        if (latest && !row.availableLevel.empty() && row.TakesPart() && InOrder(*latest) >= InOrder(row.GetAvailableLevel()))
            reached.insert(row.availableLevel);
    for (const std::string& level : reached) ++counts[level];
}
