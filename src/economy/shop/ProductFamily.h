#pragma once
#include "economy/shop/ShopDataConfig.h"

// All that makes some products differ from their columns. It is one more role of a PopupEntry, so the shop names no event:
//     class CakePack final : public PopupEntry, public ProductFamily {
//         bool Sells(const ShopDataConfig& product) const override { return product.product_id_internal.starts_with("com.pomelune.cake"); }
//         void OnDelivered(const ShopDataConfig&, bool) override { CakeSave::Instance().AddTier(); }
// Each hook's base is the general rule.
class ProductFamily {
public:
    virtual ~ProductFamily() = default;
    virtual bool Sells(const ShopDataConfig& product) const = 0;

    // None: it can't be delivered now, and its order stays open.
    virtual std::optional<Reward> Goods(const ShopDataConfig& product) { return product.OwnGoods(); }
    virtual bool IsPurchased(const ShopDataConfig& product) { return product.IsMarkedPurchased(); }
    virtual bool KeepsPurchase(const ShopDataConfig&) { return false; } // although its period is over
    virtual bool IsOnOffer(const ShopDataConfig& product);              // a cell of the type Activity only if its family says so

    // ---- saved together with the goods, also when the game was killed in between
    virtual void OnPurchased(const ShopDataConfig&) {}                   // its flag is set, by a delivery or a gift code
    virtual void OnDelivered(const ShopDataConfig&, bool /*restore*/) {} // restore: no page waits for it

    // ---- on the screen
    virtual void ShowRestored(const ShopDataConfig&) {}               // beside the summary
    virtual std::string CellKey(const ShopDataConfig&) { return {}; } // a template with a ShopBaseItem; empty: the usual cell

    static ProductFamily& Of(const ShopDataConfig& product);

    // For a family that is no event or offer: static const ProductFamily::Alone<SmallPack> smallPack;
    template <class T>
    struct Alone {
        Alone() {
            static T family;
            Loners().push_back(&family);
        }
    };

private:
    static std::vector<ProductFamily*>& Loners();
};
