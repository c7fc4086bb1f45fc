#include "economy/lives/ThewPackItem.h"

#include "economy/icons/DiscountLabel.h"
#include "engine/scene/Fields.h"

void ThewPackItem::Describe(Fields& f) { f("product", &m_Product); }

bool ThewPackItem::UpdateView() {
    auto* store = Service<Store>::Get();
    auto product = store ? store->Find(m_Product) : std::nullopt;
    if (!product) return false;
    Bind(*GetNode());
    _discountText->OnSetText(fmt::to_string(DiscountLabel::NumberFor(product->discount)));
    _priceOfPack->SetText(product->priceText);
    _countText->OnSetText(product->goods.items.Count(Reward::UnlimitedLives) / 60);
    m_Diamonds->SetText(std::to_string(product->goods.diamonds));
    return true;
}

void ThewPackItem::OnPackBuyClicked() {
    if (OnItemClickCallback) OnItemClickCallback();
}
