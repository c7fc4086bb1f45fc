// What the shop sells, and that it is honest about it.
#include "check/Check.h"
#include "check/Templates.h"
#include "check/Worth.h"
#include "economy/calendar/PopupDataConfig.h"
#include "economy/sevenday/SevenDayPackDataManager.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/text/Text.h"

#include <set>

namespace {

using Item = Reward::Item;
const std::string products = "Assets/Kitchen/CD/Assets/ShopDataConfig.asset", popups = "Assets/Kitchen/CD/Assets/PopupDataConfig.asset";
constexpr float DiamondsADollar = 50, DearestPrice = 19.99f;

// The family may stand anywhere in the id, so what precedes it doesn't matter, and ids with more
// text behind it belong to the family too.
bool Is(const ShopDataConfig& row, std::string_view family) { return row.product_id_internal.find(family) != std::string::npos; }

// Unlike Is, this wants the whole id to match. It returns the first such row or null.
const ShopDataConfig* Named(Check& check, std::string_view productId) {
    auto& rows = check.Rows<ShopDataConfig>(products);
    auto found = std::ranges::find(rows, productId, &ShopDataConfig::product_id_internal);
    return found == rows.end() ? nullptr : &*found;
}

// In diamonds, with what its code adds.
float Worth(const ShopDataConfig& row) {
    // The leading :: is needed: without it the name would mean this function, which hides the one
    // from check/Worth.h and takes a row.
    float worth = ::Worth({.diamonds = row.diamond, .coins = row.coin, .items = row.PropsDictionary});
    if (Is(row, ".revive")) worth += ::Worth({.items = {{Item::重试机会, 1}}});
    // The row holds only what is paid out at once. The diamonds of each day are added on top;
    // other things that a day may give aren't counted.
    if (row.product_id_internal == SevenDayPackDataManager::ProductId)
        for (auto& day : SevenDayPackDataManager::GetRewardDatas()) worth += float(day.diamond);
    return worth;
}

// Notes each store id together with its channel, so the same id may be used in two stores but not
// twice in one. Rows without a price aren't on sale and are skipped.
const CheckRule ids("Every product on sale has an id of its own in every store", [](Check& check) {
    std::set<std::pair<int, std::string>> taken;
    for (const ShopDataConfig& row : check.Rows<ShopDataConfig>(products)) {
        if (row.price_us <= 0) continue;
        // The empty id is tested first, so it is never noted as taken. The break leaves a row with
        // one message, even if it fails in several stores.
        for (auto [channel, name] : MembersOf(StoreChannel{}))
            if (const std::string& id = row.GetChannelProductID(StoreChannel(channel)); id.empty() || !taken.emplace(channel, id).second) {
                check.Say(products, row.id, "",
                          id.empty() ? fmt::format("it has no store id on {}", name) : "another product has the store id " + id);
                break;
            }
    }
});

const CheckRule asked("Every product that a button asks for is there", [](Check& check) {
    auto& rows = check.Rows<ShopDataConfig>(products);
    for (int id : {1200024, 1200025, 1200081, 1200082, 1200083}) // packs of lives, revive packs
        if (!std::ranges::count(rows, id, &ShopDataConfig::id)) check.Say(products, fmt::format("there is no product {}", id));
    // Popups name their product by its store-independent id, not by the row's number, hence the
    // search through Named. An empty reference means that the popup sells nothing.
    for (const PopupColumns& row : check.Rows<PopupColumns>(popups))
        if (!row.ref_product_id.empty() && !Named(check, row.ref_product_id))
            check.Say(popups, row.id, "ref_product_id", "there is no product " + row.ref_product_id);
});

// Measures a row's worth in diamonds against its price, at 50 diamonds to the dollar, and then
// compares the packs that hold nothing but diamonds with each other.
const CheckRule prices("Discounts are true, and the dearer pack is the better one", [](Check& check) {
    auto& rows = check.Rows<ShopDataConfig>(products);
    // Equal worth and diamonds mean that nothing else of value is in the pack, neither coins and
    // items nor what Worth adds for its code. Only such packs can be compared by diamonds for a
    // dollar.
    auto onlyDiamonds = [](const ShopDataConfig& row) {
        return row.ProductType_enum == ShopDataConfig::Type::Both && row.diamond && Worth(row) == float(row.diamond);
    };
    for (const ShopDataConfig& row : rows) {
        if (row.price_us > DearestPrice) check.Say(products, row.id, "price_us", "nothing costs more than $19.99");
        // A pack worth 500 diamonds at $4.99 saves 100 - 100 * 4.99 * 50 / 500 = 50.1 %, so a
        // discount of 50 passes and 51 doesn't. The 0.01 below allows for rounding in floats.
        float saving = 100 - 100 * row.price_us * DiamondsADollar / Worth(row);
        if (row.discount > 0 && row.discount > saving + 0.01f && !Is(row, ".newrestaurantspecial")) // whose code fixes it
            check.Say(products, row.id, "discount", fmt::format("one saves only {:.0f} %", saving));
        // Compares with every cheaper pack, so a row can be reported more than once. Equal value
        // is a failure too: 100 diamonds at $2 and 200 at $4 both give 50 for a dollar, and the
        // dearer one is reported.
        for (const ShopDataConfig& cheaper : rows)
            if (onlyDiamonds(row) && onlyDiamonds(cheaper) && cheaper.price_us < row.price_us &&
                Worth(cheaper) / cheaper.price_us >= Worth(row) / row.price_us)
                check.Say(products, row.id, "diamond", fmt::format("it gives no more for a dollar than {}", cheaper.id));
    }
});

// Covers two kinds of product: the families whose feature takes the purchase back, and the piggy
// bank. They want opposite things of the refresh type: the families must have one, the jar must
// not.
const CheckRule again("What is sold again and again can be", [](Check& check) {
    for (const ShopDataConfig& row : check.Rows<ShopDataConfig>(products)) {
        // The enum's zero value stands for no refresh; any other value counts as one.
        bool refreshes = row.PurchaseRefreshType_enum != ShopDataConfig::Refresh{};
        bool unbought = Is(row, ".holidaydiamodpack") || Is(row, ".newrestaurantspecial") || Is(row, ".savoraticket") ||
                        Is(row, ".holidayoffer") || Is(row, ".endlessparty");
        if (unbought && !(row.is_consume_product && refreshes))
            check.Say(products, row.id, "PurchaseRefreshType",
                      "its feature takes the purchase back: it must be a consumable with a refresh type");
        if (row.ProductType_enum != ShopDataConfig::Type::PiggyBank) continue;
        if (row.diamond < 1) check.Say(products, row.id, "diamond", "the jar holds no diamonds");
        if (!row.is_consume_product || refreshes)
            check.Say(products, row.id, "is_consume_product", "the jar can't be bought each time it is full");
        // Every popup that sells the jar needs a refresh cycle that ends its finished state. A
        // type without a cycle fails as well.
        for (const PopupColumns& popup : check.Rows<PopupColumns>(popups))
            if (auto* cycle = RefreshCycle::Of(popup.DisplayRefreshType_enum);
                popup.ref_product_id == row.product_id_internal && !(cycle && cycle->endsFinish))
                check.Say(popups, popup.id, "DisplayRefreshType", "the jar never comes back once it is finished");
    }
});

// Asks the font of one price label in the shop whether it can draw each sign in the currency
// table. It has to load a template for that, so it is a slow rule.
const CheckRule signs("The font of prices has every currency's sign", CheckRule::Slow, [](Check& check) {
    const std::string cell = "Assets/Kitchen/UI_Pub/Prefab/shop/ShopSmallItem.prefab";
    Ref<Template> made = LoadTemplate(check, cell);
    // If the template or the node is missing, sign stays null and the loop reports nothing.
    Node* sign = made ? made->Root().Find("Bg/btn_buy/price/sign") : nullptr;
    for (auto& symbol : CurrencyCodeUpdater::CurrencySymbolMap())
        if (sign && !sign->Get<Text>()->m_Font->CanDraw(symbol.sign))
            check.Say(cell, fmt::format("no font has the sign of {}", symbol.code));
});

} // namespace
