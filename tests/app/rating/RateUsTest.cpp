#include "app/rating/RateUsManager.h"
#include "config/game/AddressableAssetManager.h"
#include "Game.h"
#include "userdata/map/MapDataManager.h"

namespace {

using RateUsTest = Game;

TEST_F(RateUsTest, ItIsAskedForAfterAWinPastItsLevelOnceAKitchen) {
    AddressableAssetManager::Instance().LoadTables().Forget();
    Frame::For(1);
    MapDataManager& map = MapDataManager::Instance();
    RateUsManager& rating = RateUsManager::Instance();
    auto due = [&](int kitchen, int next, bool success = true, int played = 2) {
        map.JumpToLevle(MapPlace{1, kitchen, next, 0}, {}).Forget();
        Frame::For(1);
        map.UpdateUserFightResultData(map.GetLevelCfg(1, 1, played), success, false, false);
        return rating.NeedShowRating();
    };

    EXPECT_FALSE(due(1, 14));
    EXPECT_TRUE(due(1, 15));
    EXPECT_FALSE(due(1, 15, false));
    EXPECT_FALSE(due(1, 15, true, 1));
    EXPECT_FALSE(due(2, 20));
    EXPECT_TRUE(due(3, 12));
    rating.SetRateDialogDisplayed(3);
    EXPECT_FALSE(due(3, 12));
    EXPECT_TRUE(due(4, 12));
    rating.SetRated();
    EXPECT_FALSE(due(4, 12));
}

} // namespace
