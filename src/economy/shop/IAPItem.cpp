#include "economy/shop/IAPItem.h"

#include "economy/shop/ShopDataManager.h"

ShopDataConfig* IAPItem::GetShopDataConfig() {
    auto& shop = ShopDataManager::Instance();
    ShopDataConfig* product = shop.GetProductByID(configID);
    if (!product) product = shop.GetProductByProductID(productID);
    if (product) {
        configID = product->id;
        productID = product->product_id_internal;
    }
    return product;
}

PopupDataConfig* IAPItem::GetRefPopupDataConfig() {
    ShopDataConfig* product = GetShopDataConfig();
    return product ? product->RefPopupDataConfig() : nullptr;
}
