// The packs: each has its product, its time and room for what it holds.
#include "check/Check.h"
#include "check/Templates.h"
#include "config/map/MapLevelConfig.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/offers/newrestaurant/NewRestaurantDataManager.h"
#include "economy/offers/PackView.h"
#include "economy/offers/strategy/YmGiftConfig.h"
#include "economy/offers/weekendbasket/PermanentPackConfig.h"
#include "economy/shop/IAPItem.h"

namespace {

// Follows each pack from its row to its product, its prefab and the goods inside. Products are
// looked up by id or by internal name through one helper. For the room, SoldBy first gathers what
// a popup row may sell, then CheckRoom loads the prefab and measures each of its cards against
// those goods. The table paths are shared by all rules here.
const std::string gifts = YmGiftConfig::Key, products = "Assets/Kitchen/CD/Assets/ShopDataConfig.asset",
                  popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset", windows = "Assets/Kitchen/CD/Assets/PopupWindows.asset",
                  packs = "Assets/Kitchen/CD/Assets/PermanentPackConfig.asset";
constexpr auto Special = Enum_YmGiftConfig_t::限时特惠;

// Searches the product table for the first row whose given column equals the value, and returns
// null if there is none. The pointer leads into the table's own rows, so the caller must not free
// it.
template <class Column, class Value>
const ShopDataConfig* Product(Check& check, Column column, const Value& value) {
    auto& rows = check.Rows<ShopDataConfig>(products);
    auto found = std::ranges::find(rows, value, column);
    return found == rows.end() ? nullptr : &*found;
}
const ShopDataConfig* Named(Check& check, const std::string& id) { return Product(check, &ShopDataConfig::product_id_internal, id); }
bool IsGrandOpening(const ShopDataConfig& row) { return row.product_id_internal.starts_with(NewRestaurantDataManager::Family); }

// A special offer and its product are tied by the same id in two tables, and the product must be
// one that can be consumed and comes back after a purchase. Each of the tiers 1 to 4 also needs a
// row that is open at level 1-2-10.
const CheckRule specials("Each tier has a special offer that can be bought again and again", [](Check& check) {
    auto& rows = check.Rows<YmGiftConfig>(gifts);
    auto& levels = check.Rows<MapLevelConfig>("Assets/Kitchen/GameMap/world_1/CD/MapLevelConfig.json");
    for (const YmGiftConfig& row : rows) {
        auto isIts = [&](const MapLevelConfig& level) { return level.kitchen == row.m_KitchenId && level.kitchen_level == row.m_levelId; };
        // This holds for all gift rows, so it stands before the line that skips those which are no
        // special offer.
        if (row.m_WorldId != 1 || std::ranges::none_of(levels, isIts)) check.Say(gifts, row.id, "lv", row.lv + " is no level of world 1");
        if (row.t_enum != Special) continue;
        const ShopDataConfig* product = Product(check, &ShopDataConfig::id, row.id);
        if (!product) check.Say(gifts, row.id, "id", "there is no such product");
        else if (!product->is_consume_product || product->PurchaseRefreshType_enum == ShopDataConfig::Refresh::不刷新)
            check.Say(gifts, row.id, "id", "its product can be bought only once");
    }
    for (int tier = 1; tier <= 4; ++tier)
        if (std::ranges::none_of(rows, [&](auto& row) { return row.t_enum == Special && row.l == tier && row.IsOpenAt(1, 2, 10); }))
            check.Say(gifts, fmt::format("tier {} has no row that is open at 1-2-10", tier));
});

// Item 109111 must not be among the props of these products, as the pack adds it by itself and it
// would be given twice. The popup row must have refresh type 0, or the offer would begin anew.
const CheckRule opening("Grand Opening adds its own cookware, and ends", [](Check& check) {
    for (const ShopDataConfig& row : check.Rows<ShopDataConfig>(products))
        if (IsGrandOpening(row) && row.PropsDictionary.Count(Reward::Item(109111)))
            check.Say(products, row.id, "props", "the pack adds 109111 by itself");
    for (const PopupColumns& row : check.Rows<PopupColumns>(popups))
        if (row.id == NewRestaurantDataManager::PopupRow && int(row.DisplayRefreshType_enum))
            check.Say(popups, row.id, "DisplayRefreshType", "it would stay on offer for ever");
});

const CheckRule baskets("Each permanent pack has product, page, icon and weekdays", [](Check& check) {
    for (const PermanentPackConfig& row : check.Rows<PermanentPackConfig>(packs)) {
        if (!Named(check, row.ref_product_id)) check.Say(packs, row.id, "ref_product_id", "there is no product " + row.ref_product_id);
        for (const std::string& key : {row.PageKey(), row.IconKey(row.floatResourceName)})
            if (!Assets::Exists(key)) check.Say(packs, row.id, "", "there is no " + key);
        // A word that is no number becomes -1 and is reported like a day out of range. Both 0 and
        // 7 are accepted, and an empty list passes.
        for (const std::string& word : ReadNames(row.adt))
            if (int day = ReadNumber(word).value_or(-1); day < 0 || day > 7) check.Say(packs, row.id, "adt", word + " is no weekday");
    }
});

// `sold` is what a card sells that names no product.
void CheckRoom(Check& check, const std::string& key, const std::vector<ShopDataConfig>& sold) {
    // A prefab that isn't there ends the check without a report; for permanent packs the rule
    // about pages names it.
    Ref<Template> made = Assets::Exists(key) ? LoadTemplate(check, key) : nullptr;
    if (!made) return;
    for (PackView* card : made->Root().FindAllIn<PackView>(Search::All)) {
        auto* item = card->GetNode()->Get<IAPItem>();
        // A card whose product is found is measured by that product alone. A card without an
        // IAPItem, or with an unknown product, is measured by everything in the list.
        const ShopDataConfig* named = item ? Named(check, item->productID) : nullptr;
        if (item && !named) check.Say(key, "there is no product " + item->productID);
        // Each product is measured by itself, as a card shows one at a time: with room for 4
        // cells, two products of 3 cells pass and one of 5 is reported.
        for (const ShopDataConfig& product : named ? std::vector{*named} : sold)
            if (int(PackView::CellsOf(product.OwnGoods()).size()) > card->m_Room)
                check.Say(products, product.id, "props", fmt::format("{} has room for {} cells", key, card->m_Room));
    }
}

// A limited offer may sell any product whose id is in the gift table, so all of them are gathered,
// beside the product that the row names. The Grand Opening row sells variants built from its
// products, so variant 1 is measured in place of the plain row.
std::vector<ShopDataConfig> SoldBy(Check& check, const PopupColumns& row) {
    std::vector<ShopDataConfig> sold;
    for (const ShopDataConfig& product : check.Rows<ShopDataConfig>(products)) {
        bool special = row.PopupType_enum == Enum_PopupDataConfig_PopupType::LimitedTimeOffer &&
                       std::ranges::count(check.Rows<YmGiftConfig>(gifts), product.id, &YmGiftConfig::id);
        if (special || product.product_id_internal == row.ref_product_id) sold.push_back(product);
        if (row.id == NewRestaurantDataManager::PopupRow && IsGrandOpening(product))
            sold.push_back(NewRestaurantDataManager::Variant(product, 1));
    }
    return sold;
}

// Marked as slow, as it loads the prefabs themselves. Only gift packs and limited offers are
// opened; other popups are skipped.
const CheckRule room("An offer has room for its goods, and time to count down", CheckRule::Slow, [](Check& check) {
    using enum Enum_PopupDataConfig_PopupType;
    for (const PopupColumns& columns : check.Rows<PopupColumns>(popups)) {
        if (columns.PopupType_enum != GiftPack && columns.PopupType_enum != LimitedTimeOffer) continue;
        // The path of the prefab depends on the entry that serves the row, so the row is first
        // joined with its entry.
        PopupDataConfig row(columns, PopupEntry::Serving(columns.resourceName));
        std::string key = row.GetPopupResourcePath();
        CheckRoom(check, key, SoldBy(check, row));

        Ref<Template> made = Assets::Exists(key) ? LoadTemplate(check, key) : nullptr;
        // Time comes from a countdown, from a pair of dates or from a window of days. A begin
        // without an end isn't enough.
        bool hasTime = row.count_down || (row.DatesBegin() && row.DatesEnd()) ||
                       std::ranges::count(check.Rows<PopupWindow>(windows), row.id, &PopupWindow::id);
        // Only a gift pack that has a priority and whose prefab holds the node Bg/time must have a
        // time.
        if (made && made->Root().Find("Bg/time") && row.PopupType_enum == GiftPack && row.priority > 0 && !hasTime)
            check.Say(popups, row.id, "count_down", "its popup counts down, and would close as it opens");
    }
    // A permanent pack sells just the product it names; one without a product was reported by the
    // rule above.
    for (const PermanentPackConfig& row : check.Rows<PermanentPackConfig>(packs))
        if (auto* product = Named(check, row.ref_product_id)) CheckRoom(check, row.PageKey(), {*product});
});

} // namespace
