#include "economy/icons/DiscountLabel.h"
#include "economy/icons/FloatItem.h"
#include "economy/shop/ShopDataManager.h"

namespace {

// Diamond Week's icon shows the discount until the pack is bought.
class SevenDayPackFloatItem final : public FloatItem {
    COMPONENT(SevenDayPackFloatItem)
    Child<Node> _discountNode{this, "bg/discount"};
    Child<DiscountLabel> _discountText{this, "bg/discount/txt"};

    void UpdateItemView() override {
        FloatItem::UpdateItemView();
        const ShopDataConfig* product = ShopDataManager::Instance().GetProductByProductID(_config->ref_product_id);
        _discountNode->SetActive(product && !product->IsPurchased());
        if (product) _discountText->SetDiscount(product->discount);
    }
};

} // namespace
