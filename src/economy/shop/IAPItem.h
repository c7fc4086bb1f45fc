#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "engine/scene/Component.h"

// Ties a node to a product, by its row's id or its product id: <IAPItem configID="1200024"/>.
class IAPItem : public Component {
    COMPONENT(IAPItem)
public:
    int configID = 0;
    std::string productID;

    ShopDataConfig* GetShopDataConfig(); // fills in the other of the two
    PopupDataConfig* GetRefPopupDataConfig();
    void Describe(Fields& f) override { f("configID", &configID), f("productID", &productID); }
};
