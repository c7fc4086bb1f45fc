/*
 * Decides whether a rating request is due, and keeps in the main save which kitchens have asked
 * and whether the player has rated. ShowRatiing opens the popup when the check passes; the popup
 * itself sets the kitchen's mark.
 */
#include "app/rating/RateUsManager.h"

#include "app/rating/RateUsPopup.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/MainSave.h"

namespace {

constexpr std::string_view KeyUserRating = "KeyUserRating";
// With kitchen 3 as the latest, its level 11 needs a star first. A kitchen that isn't listed never
// asks.
const std::map<int, int> TriggerLevels{{1, 14}, {3, 11}, {4, 11}}; // by kitchen of the first world

std::string ShownMark(int kitchenId) { return fmt::format("KeyPopPrefix{}", kitchenId); }

} // namespace

bool RateUsManager::NeedShowRating() const {
    if (!YmBaseSDKManager::Instance().ShowRating() || MainSave().ReadBool(KeyUserRating)) return false;
    const MapDataManager& map = MapDataManager::Instance();
    const int kitchen = map.GetLatestKitchen();
    auto trigger = TriggerLevels.find(kitchen);
    if (trigger == TriggerLevels.end() || MainSave().ReadBool(ShownMark(kitchen))) return false;
    // An old star isn't enough: the current fight result must be a win as well, on a level other
    // than 1.
    const auto& result = map.CurrentUserFightResultData;
    return map.GetLevelStarNum(1, kitchen, trigger->second) > 0 && result && result->success && result->levelConfig &&
           result->levelConfig->kitchen_level != 1;
}

bool RateUsManager::ShowRatiing() {
    if (!NeedShowRating()) return false;
    RateUsPopup::Show(MapDataManager::Instance().GetLatestKitchen()).Forget();
    return true;
}

void RateUsManager::SetRateDialogDisplayed(int kitchenId) { MainSave().WriteBool(ShownMark(kitchenId), true); }
void RateUsManager::SetRated() { MainSave().WriteBool(KeyUserRating, true); }
