/*
 * Reads a step of the reward track and decides whether the player has unlocked it. The level comes
 * from the PlayerEndlessParty service, and for a step that has to be bought the purchase comes
 * from PlayerShop.
 */
#include "config/rewards/EndlessPartyRewardConfig.h"

#include "config/game/Player.h"
#include "engine/core/Service.h"

void EndlessPartyRewardConfig::Describe(Fields& f) {
    f("id", &id), f("index", &index), f("phase", &phase), f("coin", &coin), f("diamond", &diamond);
    f("goldenTicketScore", &goldenTicketScore), f("props", &props).To("items"), f("boxLevel", &boxLevel);
    f("ref_product_id", &ref_product_id).To("product");
}

void EndlessPartyRewardConfig::Derive() {
    PropsDictionary = ItemList::Read(props, fmt::format("商品道具列表数据配置错误: product id is {}", id));
}

ShopDataConfig* EndlessPartyRewardConfig::GetRefShopDataConfig() const {
    PlayerShop* shop = Service<PlayerShop>::Get();
    return shop && !ref_product_id.empty() ? shop->GetProductByProductID(ref_product_id) : nullptr;
}

// The level has to reach index first, even for a step that was bought. A step whose product id the
// shop doesn't find stays locked instead of becoming free.
bool EndlessPartyRewardConfig::IsUnlocked() const {
    PlayerEndlessParty* party = Service<PlayerEndlessParty>::Get();
    if (!party || party->GetCurrentUserLevel() < index) return false;
    ShopDataConfig* product = GetRefShopDataConfig();
    // A product can only have come from the shop service, so the service is used here without
    // another null check.
    return ref_product_id.empty() || (product && Service<PlayerShop>::Get()->IsPurchased(*product));
}
