/*
 * Checks the dining car: which kitchen a date selects, what its gift holds and how its icon sums
 * up downloads. The kitchen is chosen by starting the event and then stays in the fight manager,
 * while the gift is worked out anew from the saved count and the services at the time of asking.
 */
#include "activities/foodtruck/DiningCarDataManager.h"
#include "activities/foodtruck/Ym_DiningCarFightManager.h"
#include "activities/scenes/InAScene.h"
#include "economy/icons/RemotePackFloatItem.h"
#include "economy/services/TreasureHunts.h"
#include "ui/dialogs/YmGameResManager.h"

namespace {

using DiningCarTest = InAScene;

TEST_F(DiningCarTest, TheDatePicksItsKitchen) {
    struct Case {
        DateTime day;
        int index, kitchen;
    };
    auto& car = Ym_DiningCarFightManager::Instance();
    // Sundays and Tuesdays count up from Sunday the 14th: the 16th is 1, the 21st is 2, the 23rd
    // is 3, and the 7th is -2. Kitchens repeat every three, also below zero, so 3 gives kitchen 1
    // and -2 gives kitchen 2. Wednesday the 17th has index 0.
    for (Case c : {Case{{2024, 4, 14}, 0, 1},
                   {{2024, 4, 16}, 1, 2},
                   {{2024, 4, 17}, 0, 1},
                   {{2024, 4, 21}, 2, 3},
                   {{2024, 4, 23}, 3, 1},
                   {{2024, 4, 7}, -2, 2}}) {
        EXPECT_EQ(car.GetDatetimeIndex(c.day), c.index);
        EXPECT_TRUE(car.StartAct(true, c.day));
        EXPECT_TRUE(car.StartAct(false, {2030, 1, 6})); // and it stays
        EXPECT_EQ(car.FightKitchen, c.kitchen);
    }

    std::map<int, int> sundays;
    // A week moves the index by two, which never lands on the same of three kitchens, and 51
    // Sundays share out as 17 each.
    for (int week = 0, before = 0; week < 51; ++week, before = car.FightKitchen) {
        car.StartAct(true, DateTime(2027, 1, 3) + TimeSpan::Days(7 * week));
        EXPECT_NE(car.FightKitchen, before);
        ++sundays[car.FightKitchen];
    }
    EXPECT_EQ(sundays, (std::map<int, int>{{1, 17}, {2, 17}, {3, 17}}));
}

TEST_F(DiningCarTest, ARunHasOneKitchenFromSundaysFirstHourOn) {
    Time::SetZone("Asia/Tokyo");
    Time::SetClock({2026, 5, 9, 15, 30}); // in Greenwich it is still Saturday
    Runs(LevelType::DiningCar);
    auto& car = Ym_DiningCarFightManager::Instance();
    std::set<int> kitchens;
    // Starts at 00:30, 11:30 and 22:30 of Tokyo's Sunday. Greenwich passes midnight between the
    // first two, so a choice by its date could change the kitchen within the run.
    for (int hour = 0; hour < 23; hour += 11, Time::Pass(11 * 3600)) {
        car.StartAct(true); // as each start of the game does
        kitchens.insert(car.FightKitchen);
    }
    EXPECT_EQ(kitchens.size(), 1u);
}

TEST_F(DiningCarTest, ACountAboveFiveStillPaysAndAHuntChangesTheGift) {
    auto& data = DiningCarDataManager::Instance();
    MainSave().WriteInt("KEY_DINING_CAR_USER_LEVEL", 9);
    EXPECT_TRUE(data.CanGetRewardData());
    EXPECT_EQ(data.GetRewardData().diamonds, 10);

    struct Hunt final : TreasureHunts {
        bool IsTreasureHuntActivityAvailable() override { return true; }
    };
    // The gift is asked for again after the service is set, since the hunt swaps five of the ten
    // diamonds for an item.
    Service<TreasureHunts>::Set(&Instances::Of<Hunt>());
    EXPECT_EQ(data.GetRewardData().diamonds, 5);
    EXPECT_TRUE(std::ranges::any_of(data.GetRewardData().items, [](auto& item) { return item.first == Reward::Item::夺宝金券; }));
}

TEST_F(DiningCarTest, ItsIconCountsThePacksOfTheWorldsToo) {
    PopupDataConfig& row = *Runs(LevelType::DiningCar).Row();
    row.remotePackName = "car";
    MapDataManager::Instance().GetWorld(2)->remotePackName = "ym_remote_pack_coast";
    Node* node = Await(YmGameResManager::LoadPrefab(row.Entry().IconKey(row)))->Instantiate();
    auto* icon = node->Get<RemotePackFloatItem>();
    icon->UpdateItem(row);

    icon->UpdateDownloadProgress("ym_remote_pack_car", 100);
    icon->UpdateDownloadProgress("ym_remote_pack_coast", 31);
    // Two packs count equally: (100 + 31) / 2 is 65.5, and the fraction is dropped. The row names
    // its pack without the prefix, the world with it.
    EXPECT_EQ(node->Find("bg/progress")->Get<Text>()->m_Text, "65%");
}

} // namespace
