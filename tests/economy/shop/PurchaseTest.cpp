/*
 * Buys products through the catalogue from a scripted phone and a local store, and checks what is
 * granted, which orders stay open and what the store is told. Buy sets the store's answer, starts
 * the purchase on a page of its own and counts how it ended. An order whose answer doesn't come in
 * time stays open, and RestorePurchase or the next purchase of the same product delivers it. Other
 * tests move the clock to see purchases expire, or pass messages in directly.
 */
#include "economy/Money.h"
#include "economy/shop/pages/Shop.h"
#include "economy/shop/ShopDataManager.h"
#include "economy/shop/YmIAPManager.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/SDKMessageHandler.h"
#include "platform/store/LocalStore.h"

namespace {

struct Purchases : Money {
    int m_Paid = 0, m_Refused = 0;
    Ref<Node> m_Page;

    static ShopDataManager& Catalogue() { return ShopDataManager::Instance(); }
    static ShopDataConfig& Product(int id) { return *Catalogue().GetProductByID(1200000 + id); }
    static int Diamonds() { return Balances::Now().diamonds; }
    static int OpenOrders() { return int(std::ranges::count(LocalStore::Instance().Orders(), true, &LocalStore::Order::open)); }
    static void Receive(const char* message, const std::string& data) { SDKMessageHandler::Instance().Receive(message, data); }
    // Moves the clock while the app is paused, as if the player came back later, and lands one
    // second past the minute: "09:59" is still before ten, "10:00" already after it. The distance
    // is taken from the current clock, so the times in the table run forward from case to case.
    static void GoTo(const std::string& time) {
        Lifecycle::Pause(true);
        Time::Pass((*DateTime::Parse(time, "yyyy-MM-dd HH:mm") - Time::Clock()).TotalSeconds() + 1);
        Lifecycle::Pause(false);
        Frame::Steps(3);
    }

    void Buy(int id, const char* answer = "ok") {
        LocalPhone::Instance().Script("purchase", answer);
        Ref<Node> page = Node::New("page");
        // The callback holds its own reference to the page and counts nothing once that page is
        // gone. As the page before is destroyed below, a late answer to an earlier purchase isn't
        // counted.
        OnEnd(Catalogue().Buy({.id = Product(id).id}, page), [=, this](const std::optional<Receipt>& receipt) {
            if (page) ++(receipt ? m_Paid : m_Refused);
        });
        if (m_Page) m_Page->Destroy();
        m_Page = page;
        Frame::Steps(3);
    }
    // What the store was told since call number `from`.
    static std::string Told(size_t from) {
        std::string told;
        for (auto& calls = LocalPhone::Instance().Calls(); from < calls.size(); ++from) {
            auto& [method, arguments] = calls[from];
            if (method != "purchaseInApp" && method != "logProductInfo" && method != "consumeOrder" && method != "notifySkuFinished")
                continue;
            told += method;
            for (auto& argument : arguments) told += " " + TextOf(argument);
            told += "\n";
        }
        return told;
    }
};

TEST_F(Purchases, EachRefreshTypeHoldsAndThenLetsGo) {
    // Types 2003 to 2005 count whole days from the day of purchase, whatever the hour: bought on 1
    // February at 23:00, the first is over at midnight 30 days on, 3 March. Type 2001 goes by the
    // weekday and lets go on Saturday at ten, be it after three days or after seven. Type 2006
    // still holds after two years.
    const struct {
        int type;
        const char *bought, *holds, *over;
    } cases[] = {
        {2001, "2030-01-02 10:00", "2030-01-05 09:59", "2030-01-05 10:00"}, // a Wednesday
        {2001, "2030-01-12 10:00", "2030-01-19 09:59", "2030-01-19 10:00"}, // a Saturday
        {2002, "2030-01-20 23:58", "2030-01-20 23:59", "2030-01-21 00:00"},
        {2003, "2030-02-01 23:00", "2030-03-02 23:59", "2030-03-03 00:00"},
        {2004, "2030-04-01 23:00", "2030-04-14 23:59", "2030-04-15 00:00"},
        {2005, "2030-05-01 23:00", "2030-05-07 23:59", "2030-05-08 00:00"},
        {2007, "2030-06-01 08:00", "2030-06-30 23:59", "2030-07-01 00:00"},
        {2008, "2030-07-08 08:00", "2030-07-14 23:59", "2030-07-15 00:00"}, // a Monday
        {2006, "2030-08-01 08:00", "2032-08-01 08:00", nullptr},
    };
    ShopDataConfig& product = Product(1);
    for (auto [type, bought, holds, over] : cases) {
        product.PurchaseRefreshType_enum = ShopDataConfig::Refresh(type);
        GoTo(bought);
        product.Purchase();
        GoTo(holds);
        EXPECT_TRUE(product.IsPurchased()) << bought;
        if (!over) continue;
        GoTo(over);
        EXPECT_FALSE(product.IsPurchased()) << bought;
        product.Purchase();
        // Overwrites the purchase just made with a time 30 days ahead, which must not lock the
        // product.
        product.UpdatePurchaseTimestamp(YmTimeSystem::GetTimeStamp() + 30 * YmTimeSystem::SecondsPerDay);
        EXPECT_FALSE(product.IsPurchased()) << "by a clock that was a month ahead, type " << type;
    }
}

TEST_F(Purchases, WhatIsOwnedIsRefusedBeforeTheStoreIsAsked) {
    Buy(21);
    size_t from = LocalPhone::Instance().Calls().size();
    Buy(21);
    EXPECT_EQ(Told(from), "");
    EXPECT_EQ(std::pair(m_Paid, m_Refused), std::pair(1, 1));
    EXPECT_EQ(Catalogue().GetProductByProductID(""), nullptr);
    // 4.99f lies a little below 4.99, so the price has to be rounded and not cut off.
    EXPECT_EQ(ShopDataConfig::Cents(4.99f), 499);
}

TEST_F(Purchases, AndroidInChinaGetsItsLogAndAnUnknownProductHoldsAllOrdersOpen) {
    YmGameConfigManager::Instance().SetChannel(StoreChannel::Ym_Android_CN);
    size_t from = LocalPhone::Instance().Calls().size();
    Buy(26);
    Booking::Pay("test", {.diamonds = 20, .items = {{Item::免看广告, 1}}});
    // The order of the calls is checked too: the balances before and after the delivery are logged
    // ahead of consumeOrder, and spending adds a line for each kind, 50 - 20 = 30 diamonds and 20
    // - 1 = 19 items.
    EXPECT_EQ(Told(from),
              "purchaseInApp com.pomelune.skipadspack1\n"
              "logProductInfo 1 com.pomelune.skipadspack1 Diamond:50\n"
              "logProductInfo 2 com.pomelune.skipadspack1 Diamond:50,免看广告:20\n"
              "consumeOrder\n"
              "logProductInfo 3  类型:钻石,消耗前:50,消耗数量:20,消耗后:30\n"
              "logProductInfo 3  类型:道具_免看广告,消耗前:20,消耗数量:1,消耗后:19\n");
    EXPECT_TRUE(Save().IsInterstitialRemoved());

    ExpectError("错误的productId:later");
    Buy(1, "later");
    Buy(1, "ok after 900");
    for (int restore = 0; restore < 2; ++restore) {
        Catalogue().RestorePurchase(false);
        Frame::Steps(3);
        // The 50 diamonds of product 1 are added to the 30 once, though it is restored twice, and
        // its order stays open beside the unknown one.
        EXPECT_EQ(Diamonds(), 80);
        EXPECT_EQ(OpenOrders(), 2);
    }

    // No later purchase takes the unknown one with it, not even beside a restore.
    Frame::For(31);
    Buy(1); // only finishes the order that was delivered
    EXPECT_EQ(std::pair(Diamonds(), OpenOrders()), std::pair(80, 1));
    // Goes past the fixture's Buy, which would let frames pass before the restore could join in.
    // The phone still answers "ok", as set for the purchase before.
    Catalogue().Buy({.id = Product(1).id}, m_Page).Forget();
    Catalogue().RestorePurchase(false);
    Frame::Steps(5);
    EXPECT_EQ(std::pair(Diamonds(), OpenOrders()), std::pair(130, 1));
    auto countsAPurchase = [](auto& call) {
        return call.method == "trackZRAUserAddEvent" && TextOf(call.arguments.back()).find("total_pur_cnt") != std::string::npos;
    };
    // One for product 26, one for product 1 by restore and one for product 1 bought beside a
    // restore. Finishing the order that had been delivered doesn't count.
    EXPECT_EQ(std::ranges::count_if(LocalPhone::Instance().Calls(), countsAPurchase), 3);
}

TEST_F(Purchases, AnOpenOrderKeepsItsGoodsAndIsNotPaidTwice) {
    Product(21).diamond = 5;
    Buy(21, "ok after 900");
    Frame::For(31);
    Catalogue().RestorePurchase(false);
    Frame::Steps(3);
    EXPECT_EQ(Diamonds(), 55);

    Buy(1, "ok after 900");
    Frame::For(31);
    // Buying again while the paid order is open delivers that one and doesn't charge anew: 55 + 50
    // is 105, not 155.
    Buy(1);
    EXPECT_EQ(Diamonds(), 105);
    EXPECT_EQ(OpenOrders(), 0);
}

TEST_F(Purchases, APaidOrderIsDeliveredThoughItsPackCountsAsBought) {
    Product(1).PurchaseRefreshType_enum = Enum_ShopDataConfig_PurchaseRefreshType::每天0点刷新;
    Buy(1, "ok after 900");
    Frame::For(31);
    Product(1).Purchase(); // yesterday's purchase counts until the clock can be trusted
    for (int restore = 0; restore < 2; ++restore) {
        Catalogue().RestorePurchase(false);
        Frame::Steps(3);
        EXPECT_EQ(std::pair(Diamonds(), OpenOrders()), std::pair(100, 0));
    }
}

TEST_F(Purchases, NonsenseFromTheStoreGrantsNothingAndLeavesNoSign) {
    ExpectError("严重错误");
    ExpectError("error:");
    ExpectError("price makes no sense");
    ExpectError("without an order");
    Receive("HandleIABPositive", R"({"msg": "com.pomelune.diamonds1.099"})");
    for (auto message : {"HandleIABPositive", "HandleIABNegative", "HandleIABPositiveInfo", "HandleIABQueryResult"})
        for (auto data : {"<html>", "{}", "[1]", R"({"data": 3})"}) Receive(message, data);
    // Prices come in millionths, so 24900000 becomes 24.90. One that is no number or is negative
    // leaves the product the price it had.
    Receive("HandleIABQueryResult", R"({"msg": [
        {"productId": "com.pomelune.diamonds1.099", "price_currency_code": "BRL", "price_amount_micros": "cheap"},
        {"productId": "com.pomelune.diamonds2.299", "price_currency_code": "BRL", "price_amount_micros": "-1"},
        {"productId": "com.pomelune.diamonds3.499", "price_currency_code": "BRL", "price_amount_micros": 24900000}]})");
    EXPECT_EQ(Product(1).GetPriceString(), "0.99");
    EXPECT_EQ(Product(2).GetPriceString(), "2.99");
    EXPECT_EQ(Product(3).PriceText(), "R$24.90");

    Buy(1, "never");
    // The store stays silent after "never", so this message is what ends the purchase as refused
    // and takes the loading sign away.
    Receive("HandleIABVerifyFailed", R"({"type": "json", "data": {"sku": "com.pomelune.diamonds1.099", "errorCode": 5}})");
    EXPECT_EQ(m_Refused, 1);
    EXPECT_FALSE(Seen("operation_loading(Clone)"));
    EXPECT_EQ(Diamonds(), 50);
}

TEST_F(Purchases, FiftyVisitsLeaveNothingBehindAndEachCallerHearsOnce) {
    int completed = 0;
    auto visit = [&](bool closeAll) {
        // Both callers ask for the shop in the same frame, and the weights 1 and 100 tell them
        // apart: a visit adds 101, so a caller who hears twice or not at all spoils the sum of
        // 5050.
        OnEnd(Shop::ShowFromMoreBill(), [&] { ++completed; });
        OnEnd(Shop::Show(), [&] { completed += 100; });
        Frame::Steps(30);
        if (closeAll) YmUIDialogManager::OnCloseAllDialog();
        else YmUIDialogManager::GetDialog<Shop>()->OnCloseBtnClicked();
        Frame::Steps(5);
    };
    Bar().Show(CurrencyType::THEW);
    visit(false);
    EXPECT_EQ(Bar().CurrentDisplayType(), CurrencyType::THEW);
    int nodes = Scene::NodeCount();
    for (int i = 1; i < 50; ++i) visit(i % 2);
    EXPECT_EQ(completed, 50 * 101);
    EXPECT_EQ(Scene::NodeCount(), nodes);
    EXPECT_TRUE(Catalogue().CurrencyCodeDelegate.Empty());
}

} // namespace
