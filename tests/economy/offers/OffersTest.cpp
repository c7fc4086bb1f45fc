/*
 * Tries the shop's offers from start to end: which pack is shown, when it returns, what a purchase
 * gives and what survives a wrong clock or a killed app. The fixture is itself the map's progress,
 * so a test moves the player by setting m_At. Time is moved next, and TurnRounds lets the offers
 * notice both. Purchases and the server's time are scripted through the local phone, and results
 * are read from balances, records and the open cards.
 */
#include "economy/ads/SkipAdsOffer.h"
#include "economy/calendar/PopupConstructor.h"
#include "economy/calendar/PopupManager.h"
#include "economy/Money.h"
#include "economy/offers/newrestaurant/NewRestaurantDataManager.h"
#include "economy/offers/special/LimitedTimePopup.h"
#include "economy/offers/special/SpecialOffer.h"
#include "economy/offers/weekendbasket/PermanentPackDataManager.h"
#include "economy/sevenday/SevenDayPackDataManager.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/LocalPhone.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/saves/KilledSaves.h"

#include <set>

namespace {

struct Offers : Money, MapProgress {
    MapPlace m_At{1, 3, 2, 0};
    // Taken before the constructor puts the fixture in its place, so that the destructor can give
    // the service back.
    MapProgress* m_Map = Service<MapProgress>::Get();

    Offers() { Service<MapProgress>::Set(this); }
    ~Offers() override { Service<MapProgress>::Set(m_Map); }
    std::string GetLatestLevel() override { return fmt::format("{}_{}_{}_0", m_At.world, m_At.kitchen, m_At.level); }
    int GetLevelStarNum(int world, int kitchen, int level) override {
        // The tuples compare world first, then kitchen, then level. Levels before m_At have one
        // star, m_At itself and those after it have none.
        return std::tuple(world, kitchen, level) < std::tuple(m_At.world, m_At.kitchen, m_At.level);
    }

    static NewRestaurantDataManager& Opening() { return NewRestaurantDataManager::Instance(); }
    static Task<> Open(const char* row) {
        return PopupConstructor::ShowPackPopup(*PopupManager::Instance().GetPopupDataConfigByResourceName(row), false);
    }
    static void GoToTheWeekend() {
        Lifecycle::Pause(true);
        // Lands 60 seconds after Saturday begins, clear of the boundary. The pause around it makes
        // the jump look like time spent away from the game.
        Time::Pass(double(Stamps::FirstAfter(Stamps::Saturday, YmTimeSystem::GetTimeStamp()) - YmTimeSystem::GetTimeStamp() + 60));
        Lifecycle::Pause(false);
        Frame::For(1);
        PopupManager::Instance().GetPopupDataConfigByResourceName("PermanentPack")->UpdateCountDownStartTime();
    }
    static void CloseAll() {
        YmUIDialogManager::OnCloseAllDialog();
        Frame::For(1);
    }

    // As a cell words them, in any order.
    static std::multiset<std::string> Shown(PackView& card) {
        // A multiset ignores the order of the cells but still notices a thing that is shown twice.
        std::multiset<std::string> things;
        for (PropsItem* cell : card.GetNode()->FindAllIn<PropsItem>()) things.insert(cell->ToString());
        // These two stand in the card's head and not in a cell, so they are worded here as a cell
        // would word them; otherwise they couldn't equal what Worded returns.
        for (auto [path, what] : {std::pair("head/diamonds", "钻石"), std::pair("head/lives", "无限体力")})
            if (Node* head = card.GetNode()->Find(path); head->ActiveSelf())
                things.insert("PropsItem:" + head->Find("num")->Get<Text>()->m_Text + what);
        return things;
    }
    static std::multiset<std::string> Worded(const Reward& reward) {
        using enum RewardObject::Kind;
        std::multiset<std::string> things;
        Node* cell = Make("<reward-cell> <PropsItem/> </reward-cell>");
        for (const RewardObject& thing : RewardObject::Of(reward, {Diamonds, Coins, Score, Items, Avatars})) {
            // Filling is asynchronous, and one cell serves for each thing in turn, so its words
            // are taken before the next Fill.
            Await(thing.Fill(*cell->Get<PropsItem>(), 0));
            things.insert(cell->Get<PropsItem>()->ToString());
        }
        cell->Destroy();
        return things;
    }
};

TEST_F(Offers, EveryPackGivesWhatItsPopupShows) {
    GoToTheWeekend();
    LocalPhone::Instance().Script("purchase", "ok");

    int packs = 0;
    auto buyAll = [&](Task<> open) {
        Frame::For(0.5f);
        // Noted while the cards are open, since closing the popup takes them away. The purchases
        // come afterwards and are held against these notes.
        std::map<int, std::multiset<std::string>> promised;
        for (PackView* card : Scene::FindAll<PackView>()) promised[card->Product()] = Shown(*card);
        CloseAll();
        EXPECT_TRUE(open.Done());
        for (auto& [product, things] : promised) {
            const auto got = Await(ShopDataManager::Instance().Buy({.id = product}, Node::New("page")));
            ASSERT_TRUE(got) << product;
            EXPECT_EQ(Worded(got->given), things) << product;
            ++packs;
        }
    };
    const int countdowns = YmTimeSystem::Instance().CountdownCount();
    // The first name stands three times because its product depends on what has been paid so far,
    // so a purchase can bring up the next one.
    for (const char* row :
         {"NewRestaurantPack", "NewRestaurantPack", "NewRestaurantPack", "StarterPack", "PermanentPack", "NoAdsPack", "SkipAdsPack"})
        buyAll(Open(row));
    for (const ShopDataConfig* special : ShopDataManager::Instance().GetProductByProductIDSubstring(".special"))
        buyAll(LimitedTimePopup::ShowPopup(special));
    EXPECT_EQ(packs, 18);
    // Popups that were closed must have taken their count-downs with them.
    EXPECT_EQ(YmTimeSystem::Instance().CountdownCount(), countdowns);
}

TEST_F(Offers, ABasketPageThatCannotBeLoadedLeavesTheOther) {
    GoToTheWeekend();
    // Makes one of the two pages impossible to load. The other card must still appear, and the
    // popup must still finish when it is closed.
    const_cast<PermanentPackConfig*>(PermanentPackDataManager::Instance().GetPackDatas()[0])->resourceName = "missing";
    ExpectError("missing");
    Task<> open = Open("PermanentPack");
    Frame::For(1);
    auto cards = Scene::FindAll<PackView>();
    ASSERT_EQ(cards.size(), 1u);
    EXPECT_EQ(cards[0]->Product(), 1200034);
    CloseAll();
    EXPECT_TRUE(open.Done());
}

TEST_F(Offers, GrandOpeningHasNineVariants) {
    const struct {
        int paysCents;
        MapPlace at;
        int product, diamonds, coins, discount, seconds;
    } cases[] = {
        {0, {2, 1, 2}, 1200030, 60, 3000, 50, 1200},     {0, {1, 2, 2}, 1200030, 60, 5000, 60, 1200},
        {0, {3, 1, 1}, 1200030, 60, 8000, 70, 1200},     {1, {1, 2, 1}, 1200031, 300, 8000, 50, 5400},
        {497, {1, 4, 1}, 1200031, 300, 10000, 60, 5400}, {0, {1, 4, 2}, 1200031, 300, 12000, 70, 5400},
        {1, {1, 1, 9}, 1200032, 600, 10000, 50, 14400},  {0, {1, 3, 1}, 1200032, 600, 15000, 60, 14400},
        {0, {1, 3, 2}, 1200032, 600, 20000, 70, 14400},
    };
    for (auto [cents, at, product, diamonds, coins, discount, seconds] : cases) {
        // Payments add up over the cases, so their order matters. Nothing paid gives 1200030, 1
        // cent gives 1200031, and 1 + 497 = 498 still does; the next cent makes 499 and gives
        // 1200032.
        if (cents) Service<PayRecords>::Get()->PaySuccess(cents, 0);
        m_At = at;
        ShopDataConfig pack = *Opening().GetCurrentNewRestaurantPackConfig();
        EXPECT_EQ(std::tuple(pack.id, pack.diamond, pack.coin, int(pack.discount), pack.PropsDictionary.Count(Item(109111))),
                  std::tuple(product, diamonds, coins, discount, seconds));
    }
}

TEST_F(Offers, GrandOpeningComesAgainWithTheFirstStarOfANewerKitchen) {
    // stored is the kitchen of the last offer. With 2_3 stored, standing at 3_1_1 isn't enough,
    // because that kitchen has no star yet; at 3_1_2 its first level has one. A stored value that
    // can't be read, 1_x, doesn't keep the offer away.
    const struct {
        const char* stored;
        MapPlace at;
        bool again;
    } cases[] = {{"2_3", {2, 3, 9}, false}, {"2_3", {3, 1, 1}, false}, {"2_3", {3, 1, 2}, true},
                 {"1_3", {1, 4, 1}, false}, {"1_3", {1, 4, 2}, true},  {"1_x", {1, 1, 2}, true}};
    const ShopDataConfig& product = *ShopDataManager::Instance().GetProductByID(1200030);
    for (auto [stored, at, again] : cases) {
        // Sets the bought offer up anew for each case, because a return wipes its start and both
        // records of the purchase.
        Opening().UpdateCountDownStartTime();
        Opening().m_Offer.purchased = true;
        product.Purchase();
        Save().GetDataBase()->WriteString("NewRestaurantKitchenKey", stored);
        m_At = at;
        PopupManager::Instance().TurnRounds();
        EXPECT_EQ(Opening().GetCountDownStartTime() == 0, again) << stored << " at " << GetLatestLevel();
        EXPECT_EQ(Opening().IsNewRestaurantPackPurchased(), !again);
        EXPECT_EQ(product.IsPurchased(), !again);
    }
}

TEST_F(Offers, DiamondWeekPaysWhatItsBuyerHasntFetched) {
    auto& week = SevenDayPackDataManager::Instance();
    week.PackShopDataConfig()->Purchase();
    week.TodaysReward()->SetAwardObtained();
    Save().GetDataBase()->WriteString("KEY_PACK_PURCHASE_TIME", "20990101"); // by a clock that was ahead
    PopupManager::Instance().TurnRounds();
    const int before = Balances::Now().diamonds;
    // The purchase date in 2099 must not put the payment off for years. After 6 days nothing is
    // paid; a day later the week is over and the unfetched rewards come to 1020, without today's,
    // which was fetched. One more day must not pay them again.
    for (auto [days, paid] : {std::pair(6, 0), {1, 1020}, {1, 1020}}) {
        Time::Pass(days * double(Stamps::Day));
        PopupManager::Instance().TurnRounds();
        EXPECT_EQ(Balances::Now().diamonds - before, paid) << week.GetCurrentRewardDayIndex();
    }
}

TEST_F(Offers, GrandOpeningIsntLostToAClockThatWasAMonthAhead) {
    Opening().UpdateCountDownStartTime();
    const Stamps::Stamp now = Opening().GetCountDownStartTime(), ahead = now + 30 * Stamps::Day;
    Save().GetDataBase()->WriteLong("NewRestaurantTimeKey", ahead);
    PopupManager::Instance().TurnRounds();
    // The start comes back to the present; kept as it was, it would lie 30 days ahead.
    EXPECT_NEAR(double(Opening().GetCountDownStartTime()), double(now), 2);
}

TEST_F(Offers, WithoutTheServersTimeNoSpecialOfferOpensAndAPurchaseWaitsThroughAKill) {
    LocalPhone::Instance().Script("time", "never");
    YmBaseSDKManager::Instance().SetEnableNetWorkTime(true);
    EXPECT_TRUE(Open("LimitedTime").Done());
    Service<PayRecords>::Get()->PaySuccess(999, 1200004);
    Frame::For(1);
    // Without a valid time the purchase can't be entered in the gift record yet, but it has to be
    // in the save: the restart below begins with what a kill would leave there.
    EXPECT_TRUE(YmGiftManagerSDK::Instance().Record()->pdata.empty());
    KilledSaves::StartWith(KilledSaves::Now());
    EXPECT_EQ(ShopDataManager::Instance().PaidInLastWeek(), 999);

    LocalPhone::Instance().Script("time", "ok");
    Frame::For(32);
    EXPECT_EQ(YmGiftManagerSDK::Instance().Record()->pdata.size(), 1u);
    EXPECT_EQ(PopupEntry::Get<SpecialOffer>().Current()->gift.lv, 1);
    // Still 999 and not 1998: the purchase that was caught up on is counted once.
    EXPECT_EQ(ShopDataManager::Instance().PaidInLastWeek(), 999);
}

TEST_F(Offers, ASpecialOfferLastsAsLongWhereverItsPlayerFlies) {
    const auto& offer = PopupEntry::Get<SpecialOffer>();
    PopupManager::Instance().TurnRounds();
    ASSERT_TRUE(offer.Current());
    const auto [id, end] = std::pair(offer.Current()->gift.id, offer.Current()->SecondsLeft());
    // An hour passes per zone, so 3600, 7200 and 10800 seconds must be missing from the time left.
    // A change of zone may add or take nothing, and the offer must keep its id.
    for (int hours = 1; const char* zone : {"America/Los_Angeles", "Pacific/Auckland", "UTC"}) {
        Time::SetZone(zone);
        Time::Pass(3600);
        PopupManager::Instance().TurnRounds();
        ASSERT_TRUE(offer.Current()) << zone;
        EXPECT_EQ(offer.Current()->gift.id, id) << zone;
        EXPECT_NEAR(offer.Current()->SecondsLeft(), end - 3600 * hours++, 3) << zone;
    }
}

TEST_F(Offers, NoVideoFollowsANoticeOrAPackThatWasSweptAway) {
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_Android_CN);
    for (bool skips : {false, true}) {
        Task<bool> tips = Service<SkipAdsOffer>::Get()->ShowTips();
        Frame::For(0.5f);
        if (skips) ASSERT_TRUE(Press("btn_skip"));
        Frame::For(1);
        // The first pass sweeps away the notice itself, the second the two packs that its skip
        // button opened.
        EXPECT_EQ(Scene::FindAll<PackView>().size(), skips ? 2u : 0u);
        EXPECT_FALSE(tips.Done());
        CloseAll();
        bool noVideo = false;
        // The task was still waiting when the dialogs were closed. It has to end all the same, and
        // with true, so that no video starts.
        Await(Go([&]() -> Task<> { noVideo = co_await tips; }));
        EXPECT_TRUE(noVideo);
    }
}

} // namespace
