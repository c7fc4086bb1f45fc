/*
 * Plays the upgrade popup of one kitchen inside a running game and reads the outcome back from the
 * singletons that hold balances, stars and progress. Progress is set first, because it decides
 * what is open and what is advised; then coins are given, the popup is opened and its buttons are
 * tapped. Dialogs and animations only move while frames run, so the waits between the taps are
 * part of each test. KitchenUpgrades is also tried alone, without a popup.
 */
#include "config/game/AddressableAssetManager.h"
#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/dev/Fakes.h"
#include "engine/scene/Scene.h"
#include "Game.h"
#include "levelflow/UpgradeEntry.h"
#include "map/upgrade/Ym_Popup_Upgrade.h"
#include "map/upgrade/YmDialog_popup_upgradeExchange.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserFightData.h"
#include "userdata/saves/KilledSaves.h"

namespace {
constexpr int Griddle = 30, Plates = 40, Batter = 50, Oven = 100; // of Sunrise Pancakes

class UpgradeTest : public Game {
protected:
    Ref<Ym_Popup_Upgrade> popup;

    UpgradeTest() { Done(AddressableAssetManager::Instance().LoadTables()); }
    template <class T>
    static T Done(Task<T> task) {
        // Frames run before the wait, so a task that needs them has had 0.3 seconds of them by the
        // time Await takes it over.
        Frame::For(0.3f);
        return Await(std::move(task));
    }
    static void Reach(int kitchen, int level) { Done(MapDataManager::Instance().JumpToLevle(MapPlace{1, kitchen, level}, {})); }
    // Each call builds a new object. A star set through one of them is found by the next because
    // it is kept in the player's data.
    static KitchenUpgrades Pancakes() { return KitchenUpgrades(*Done(Ym_FightDataLoader::Instance().LoadKitchenData(1, 1))); }
    static int Star(int upgrade) { return GUserFightData::Instance().GetUpgradeStar(1, 1, upgrade); }
    int Cost(int upgrade) const { return popup->GetUpgradeItemById(upgrade)->UpgradeConfig.c1; }
    void Open(bool inFight = false) {
        popup = Done(Ym_Popup_Upgrade::Show(1, 1, LevelType::MainLine, inFight));
        // Gives up after ten waits, three seconds in all, without failing the test itself.
        for (int i = 0; i < 10 && !popup->GetUpgradeItemById(Griddle); ++i) Frame::For(0.3f); // with a screen, its icons take longer
    }
    // The exchange dialog must already be on its way: half a second lets it appear, and the longer
    // wait after the tap lets the payment and the upgrade behind it finish.
    static void PayExchange() {
        Frame::For(0.5f);
        YmUIDialogManager::GetDialog<YmDialog_popup_upgradeExchange>()->Find("Bg/btn_cost")->Get<YmUIButton>()->SimTouched();
        Frame::For(1.5f);
    }
};

TEST_F(UpgradeTest, DevicesOpenAndAdviceMovesOnWithThePlayer) {
    Reach(1, 4);
    const CF6& oven = *Pancakes().KitchenData.GetUpgradeConfigById(Oven);
    EXPECT_EQ(Pancakes().GetRecommendId(), 0);
    // No price at all, rather than a price of 0, is what marks a locked device.
    EXPECT_EQ(Pancakes().Cost(oven), std::nullopt);
    EXPECT_EQ(Pancakes().Rows().back()->d, oven.d); // locked ones come last

    Reach(1, 5);
    std::vector<int> advised;
    // Ends when the advice is 0, which means none. Two stars satisfy it for a device, so it goes
    // from 30 to 40 and then to 0.
    for (KitchenUpgrades upgrades = Pancakes(); int id = upgrades.GetRecommendId(); advised.push_back(id))
        upgrades.SetStar(*upgrades.KitchenData.GetUpgradeConfigById(id), 2);
    EXPECT_EQ(advised, (std::vector{Griddle, Plates}));

    Reach(2, 1); // its first level says nothing about the kitchen before
    EXPECT_EQ(Pancakes().Cost(oven), oven.c1);
    EXPECT_EQ(Pancakes().GetRecommendId(), Batter);
    // The check stands before each raise, so the kitchen may count as complete only after the last
    // row has its third star.
    for (const CF6* row : Pancakes().Rows()) {
        EXPECT_FALSE(GUserFightData::Instance().GetKitchenUpgradeAll(1, 1));
        Pancakes().SetStar(*row, 3);
    }
    EXPECT_TRUE(GUserFightData::Instance().GetKitchenUpgradeAll(1, 1));
}

TEST_F(UpgradeTest, ASecondTapPaysNothingWhileTheOldPriceShows) {
    Reach(1, 5);
    Booking::Give("test", {.coins = 5000});
    Open();
    const CF6& griddle = popup->GetUpgradeItemById(Griddle)->UpgradeConfig;
    // Running totals. The first tap pays c1, the second c2, and the third nothing, since the
    // griddle then has its three stars; that is why the last two are equal.
    for (int paid : {griddle.c1, griddle.c1 + griddle.c2, griddle.c1 + griddle.c2}) {
        popup->OnBtn_Upgrade();
        EXPECT_EQ(Balances::Now().coins, 5000 - paid); // before anything moves
        Frame::For(0.4f);
        // Comes 0.4 seconds after the first tap. The balance is checked a second later, so a late
        // payment would be noticed too.
        popup->OnBtn_Upgrade();
        Frame::For(1);
        EXPECT_EQ(Balances::Now().coins, 5000 - paid);
    }
    EXPECT_EQ(Star(Griddle), 3);
    EXPECT_TRUE(GUserFightData::Instance().IfUpgradeEffect(1, 1, griddle.UpgradeIdList[0]));
}

TEST_F(UpgradeTest, AKillLeavesItPaidAndDoneOrNeither) {
    Reach(1, 5);
    Booking::Give("test", {.coins = 5000});
    Open();
    const auto kills = KilledSaves::Kills([this] { popup->OnBtn_Upgrade(); });
    // Without this, an empty list of kills would let the loop pass without checking anything.
    ASSERT_GT(kills.size(), 3u);
    for (const auto& killed : kills) {
        KilledSaves::StartWith(killed);
        const int coins = Balances::Now().coins;
        // Two stars go with the price paid, any other number with all 5000 coins. Coins gone
        // without the star, or a star for nothing, fails.
        EXPECT_EQ(coins, Star(Griddle) == 2 ? 5000 - Cost(Griddle) : 5000);
    }
}

TEST_F(UpgradeTest, DiamondsMakeUpTheRestAndNoMore) {
    struct Case {
        int upgrade, missing, boughtMeanwhile, diamonds, coinsLeft;
    };
    Reach(1, 5);
    Open();
    // A rest of 50 coins costs 3 diamonds and one of 5 still costs 1. In the last case the 1000
    // coins bought meanwhile cover the missing 50, so no diamond goes and 950 stay. It has to be
    // last, as the others count on starting with no coins.
    for (Case c : {Case{Griddle, 50, 0, 3, 0}, Case{Plates, 5, 0, 1, 0}, Case{Batter, 50, 1000, 0, 950}}) {
        Booking::Give("test", {.coins = Cost(c.upgrade) - c.missing});
        int diamonds = Balances::Now().diamonds;
        popup->GetUpgradeItemById(c.upgrade)->OnSelect();
        popup->OnBtn_Upgrade();
        Frame::For(0.5f);
        // Arrives while the dialog is already open, so what is missing has to be worked out again
        // at the payment.
        Booking::Give("shop", {.coins = c.boughtMeanwhile});
        PayExchange();
        EXPECT_EQ(Star(c.upgrade), 2);
        EXPECT_EQ(Balances::Now().diamonds, diamonds - c.diamonds);
        EXPECT_EQ(Balances::Now().coins, c.coinsLeft);
    }

    auto& store = FakeStore::Install();
    // With both balances at zero the exchange can't be paid: the shop opens once, the batter keeps
    // its two stars and the dialog stays for another try.
    Booking::Pay("test", {.diamonds = Balances::Now().diamonds, .coins = Balances::Now().coins});
    popup->OnBtn_Upgrade();
    PayExchange();
    EXPECT_EQ(store.m_ShopsOpened, 1);
    EXPECT_EQ(Star(Batter), 2);
    EXPECT_TRUE(YmUIDialogManager::GetDialog<YmDialog_popup_upgradeExchange>());
}

TEST_F(UpgradeTest, ALessonUpgradesWithTheCoinsThatThereAre) {
    struct Teacher : UpgradeLessons {
        std::vector<int> asked;
        // Notes each step it is asked about before answering. Step 160 gets a no, so 170 is asked
        // next and gets the yes.
        bool OnCheck(int step, int, int, int level, Ym_Popup_Upgrade&) override { return asked.push_back(step), step == 170 && level == 5; }
    } teacher;
    Service<UpgradeLessons>::Set(&teacher);
    Reach(1, 5);
    Booking::Give("test", {.coins = 7});
    Open();
    EXPECT_EQ(teacher.asked, (std::vector{160, 170}));

    popup->OnUpgradeGuide();
    popup->GetUpgradeItemById(Plates)->OnSelect(); // while the griddle still sparkles
    Frame::For(1.5f);
    popup->OnUpgradeGuide();
    // Both upgrades go through although only 7 coins were there, and the balance stops at 0.
    EXPECT_EQ(std::pair(Star(Griddle), Star(Plates)), std::pair(2, 2));
    EXPECT_EQ(Balances::Now().coins, 0);
}

TEST_F(UpgradeTest, FreeCoinsAreOfferedToWhoLeavesEmptyHanded) {
    auto& adverts = FakeAdverts::Install();
    Reach(1, 5);
    Service<UpgradeEntry>::Get()->ShowUpgrade({1, 1, 5, 1}, LevelType::MainLine, true);
    Frame::For(0.3f);
    YmUIDialogManager::GetDialog<Ym_Popup_Upgrade>()->OnBtn_Close();
    Open();
    popup->OnBtn_Upgrade();
    PayExchange();
    popup->OnBtn_Close();
    // Covers two visits at once: the one opened through UpgradeEntry and the one that ended with
    // an upgrade. Only the third, closed with nothing bought, brings an offer.
    EXPECT_EQ(adverts.m_FreeCoinOffers, 0);
    Open();
    popup->OnBtn_Close();
    EXPECT_EQ(adverts.m_FreeCoinOffers, 1);
}

TEST_F(UpgradeTest, NothingIsOfferedBesideItToABeginner) {
    // No level is reached first, so the popup meets the progress of a new player.
    Open();
    EXPECT_FALSE(popup->Find("Bg/pack/Btn")->ActiveSelf() || popup->Find("Bg/free_coins/Node")->ActiveSelf());
}
} // namespace
