#include "economy/shop/ProductFamily.h"

#include "economy/calendar/PopupEntry.h"

std::vector<ProductFamily*>& ProductFamily::Loners() {
    static std::vector<ProductFamily*> loners;
    return loners;
}

ProductFamily& ProductFamily::Of(const ShopDataConfig& product) {
    for (const auto& families : {PopupEntry::All<ProductFamily>(), Loners()})
        for (ProductFamily* family : families)
            if (family->Sells(product)) return *family;
    static struct : ProductFamily {
        bool Sells(const ShopDataConfig&) const override { return true; }
    } general;
    return general;
}

bool ProductFamily::IsOnOffer(const ShopDataConfig& product) {
    if (product.ProductType_enum == ShopDataConfig::Type::Activity) return false;
    PopupDataConfig* row = product.RefPopupDataConfig();
    return row ? row->IsAvailable() : !product.IsPurchased();
}
