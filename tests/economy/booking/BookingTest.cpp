/*
 * Checks that whatever the player gains or spends is booked in one step and reported by a receipt.
 * Booking::Give adds a reward, Booking::Buy first takes a price and then gives, and older callers
 * reach the same balances by raising numbered events. The tests read the balances, the save and
 * the statistics before and after, so the rows and calls within a test depend on what came before
 * them.
 */
#include "economy/lives/Lives.h"
#include "economy/Money.h"
#include "foundation/core/YmEventDispatcher.h"
#include "userdata/analytics/StatisticsManager.h"

namespace {

using Bookings = Money;

TEST_F(Bookings, GrantEachKindByItsRule) {
    auto& pass = FakePass::Install();
    // The inner lambdas copy the item, as they are called long after the outer ones have returned.
    auto stock = [](Item item) { return [=] { return Save().GetItemCount(item); }; };
    auto seconds = [](Item item) { return [=] { return Save().GetItemBufSeconds(item); }; };
    auto diamonds = [] { return Balances::Now().diamonds; };
    // The function in read is called before and after the booking, and gain is the difference. A
    // yes or no counts as 1 or 0, so double points gain "true".
    const struct {
        const char* what;
        Reward reward;
        std::function<int()> read;
        int gain;
    } cases[] = {
        {"diamonds", {.diamonds = 20}, diamonds, 20},
        {"coins of the latest world", {.coins = 500}, [] { return Balances::Now(1).coins; }, 500},
        {"coins of another world", {.coins = 70, .world = 2}, [] { return Balances::Now(2).coins; }, 70},
        {"score", {.passScore = 30}, [&] { return pass.score; }, 30},
        {"pieces", {.items = {{Item::糖果, 2}}}, stock(Item::糖果), 2},
        {"minutes", {.items = {{Reward::UnlimitedLives, 30}}}, [] { return Save().GetIthewTimeSeconds(); }, 1800},
        {"an unlimited booster", {.items = {{Item::超级炊具无限, 600}}}, seconds(Item::超级炊具无限), 600},
        {"a timed booster", {.items = {{Item::立即烹饪限时, 45}}}, seconds(Item::立即烹饪限时), 45},
        {"double points", {.items = {{Item::积分翻倍_秒, 900}}}, [] { return Save().HaveItemUnlimited(Item::积分翻倍_秒); }, true},
        {"less than one is skipped", {.diamonds = -5, .items = {{Item::糖果, -1}, {Item::魔法棒, 1}}}, diamonds, 0},
        {"and the rest is booked", {.coins = -5, .items = {{Item::魔法棒, 1}}}, stock(Item::魔法棒), 1},
        {"a new avatar", {.avatars = {8011}}, diamonds, 0},
        {"the same again, and a new frame twice", {.avatars = {8011, 9011, 9011}}, diamonds, 100},
    };
    // The rows run in order on one save. Avatar 8011 is new in the last row but one, so in the
    // last row it is a repeat, as is the second 9011; the two repeats are paid with 100 diamonds
    // together.
    for (auto& [what, reward, read, gain] : cases) {
        int before = read();
        ASSERT_TRUE(Booking::Give(what, reward));
        EXPECT_EQ(read() - before, gain) << what;
    }
    pass.runs = false;
    // The score is left out when no pass runs, so the receipt is empty, though there still is one.
    EXPECT_TRUE(Booking::Give("no pass", {.passScore = 5})->Empty());
    // The 30 minutes from the table were a gift and leave this unset; only those marked as bought
    // set it.
    EXPECT_FALSE(Save().GetPurchaseuUlimitedThewStatus());
    Booking::Give("bought", {.items = {{Reward::UnlimitedLives, 1}}, .bought = true});
    EXPECT_TRUE(Save().GetPurchaseuUlimitedThewStatus());
}

TEST_F(Bookings, APriceIsPaidWholeOrNotAtAll) {
    std::string heard;
    auto listens = Booking::OnBooked().Add([&](const Receipt& receipt) { heard += receipt.reason + ";"; });
    auto mark = [] { Booking::Give("inner", {.coins = 1}); };
    // Three prices beyond a player with 50 diamonds: one diamond too many, coins they don't have,
    // and an item they don't have. The second could be paid in part, but its diamond must stay:
    // the purchase below needs all 50.
    for (Price price : {Price{.diamonds = 51}, {.diamonds = 1, .coins = 1}, {.items = {{Item::糖果, 1}}}})
        EXPECT_FALSE(Booking::Buy("too dear", price, {.coins = 9}, mark));
    EXPECT_EQ(heard, "");

    auto receipt = Booking::Buy("outer", {.diamonds = 50}, {.avatars = {8010, 8011}}, mark);
    // The booking made inside the purchase is reported first, and the purchase itself when it is
    // complete. The refused ones have told nobody.
    EXPECT_EQ(heard, "inner;outer;");
    EXPECT_EQ(receipt->before.diamonds, 50);
    // Avatar 8010 is already owned, so the receipt lists it apart from what was really given.
    EXPECT_EQ(receipt->given.avatars, std::vector{8011});
    EXPECT_EQ(receipt->ownedAvatars, std::vector{8010});
    EXPECT_EQ(Balances::Now().coins, 1);
}

TEST_F(Bookings, ABalanceThatDamageHasMadeNegativeHoldsUpNoWin) {
    Save().GetDataBase()->WriteInt("k.119003", -2'000'000'000);
    Save().SaveAndClose();
    EXPECT_TRUE(Booking::Give("level won", {.diamonds = 3, .coins = 9}));
    // Added to the damaged number, 3 would stay far below zero. The balance counts as 0 first, so
    // the win is kept whole.
    EXPECT_EQ(Balances::Now().diamonds, 3);
}

TEST_F(Bookings, EventsAreBookedWithoutABar) {
    auto raise = [](int event, int change) { YmEventDispatcher::Instance().DoEventAction(event, change); };
    raise(129001, 100), raise(129001, -30);
    // The first takes 30 of the 50 diamonds, the second only the 20 that are left. The balance
    // stops at 0, and the statistics count two uses but 50 diamonds, not 60.
    raise(129002, -30), raise(129002, -30);
    raise(129006, 7);
    EXPECT_EQ(Balances::Now().coins, 70);
    EXPECT_EQ(Balances::Now().diamonds, 0);
    EXPECT_EQ(Save().GetConfigValueIntP1(GUserData::Key::S_钞票), 7);
    EXPECT_EQ(StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::累计使用钻石次数), 2);
    EXPECT_EQ(StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::累计使用钻石数), 50);

    raise(129004, -1);
    Save().IncreaseTempThewCostValue();
    raise(129004, 10);
    // One life was lost and one is reserved, so the 10 fill up to 5 + 1 and the rest is dropped.
    EXPECT_EQ(Save().GetThew(), 6) << "the most, and the reserved one";
    EXPECT_EQ(Lives::Instance().m_Lost, 1);
    raise(129005, 90);
    EXPECT_EQ(Save().GetIthewTimeSeconds(), 90);
}

} // namespace
