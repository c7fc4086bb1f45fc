/*
 * Checks a trail of gifts that are taken step by step, where the third has a price and is taken by
 * delivering its product. The calendar decides which week's trail a delivery belongs to, and a
 * purchase in one week decides the phase of the next.
 */
#include "activities/Daily.h"
#include "activities/gifttrail/EndlessPartyDataManager.h"
#include "economy/shop/ShopDataConfig.h"
#include "economy/shop/YmIAPManager.h"

namespace {

struct GiftTrail : Daily {
    GiftTrail() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "EndlessParty"; };
        Popups().TurnRounds();
        EXPECT_TRUE(Trail().IsActAvailable());
    }
    static EndlessPartyDataManager& Trail() { return EndlessPartyDataManager::Instance(); }
    // False means that the step wasn't given, be it too early or not free.
    static bool Take(int step) { return Trail().TakeFree(*Trail().GetRewardCfgByLevel(step)).has_value(); }
    static const ShopDataConfig& WalkToThePrice() {
        EXPECT_TRUE(Take(1) && Take(2));
        return *Trail().GetRewardCfgByLevel(3)->GetRefShopDataConfig();
    }
    static void Deliver(const ShopDataConfig& product) {
        YmIAPManager::Instance().ProcessProductObtain(product.product_id_internal, false, true, "order");
    }
    static int PhaseOn(const std::string& monday) {
        ItIs(monday + " 10:00");
        EXPECT_TRUE(Trail().IsActAvailable());
        return Trail().GetRewardCfgByLevel(1)->phase;
    }
};

TEST_F(GiftTrail, ADeliveryTakesItsStepAndMakesTheNextTrailRicher) {
    EXPECT_FALSE(Take(2));
    const ShopDataConfig& product = WalkToThePrice();
    EXPECT_FALSE(Take(3));
    Deliver(product);
    // The same order delivered twice may move the trail only once, so the level stays at 3.
    Deliver(product);
    EXPECT_EQ(Trail().GetCurrentUserLevel(), 3);
    EXPECT_TRUE(Trail().GetRewardCfgByLevel(3)->IsUnlocked());
    EXPECT_EQ(PhaseOn("05-11"), 2);
    EXPECT_FALSE(product.IsPurchased());
    // Nothing was bought in the second week, so the trail falls back to phase 1.
    EXPECT_EQ(PhaseOn("05-18"), 1);
}

TEST_F(GiftTrail, AnOrderOfLastWeekBringsOnlyItsGoods) {
    const ShopDataConfig& product = WalkToThePrice();
    const int diamonds = Balances::Now().diamonds;
    ItIs("05-11 10:00");
    Deliver(product);
    // The 60 diamonds of the product arrive, while the new week's trail stays at its start and its
    // product unbought.
    EXPECT_EQ(std::tuple(Balances::Now().diamonds - diamonds, Trail().GetCurrentUserLevel(), product.IsPurchased()),
              std::tuple(60, 0, false));
}

} // namespace
