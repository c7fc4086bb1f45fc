#include "economy/lives/ThewPackItem.h"

#include "engine/scene/Fields.h"
#include "ui/words/YmLanguageManager.h"

void ThewPackItem::Describe(Fields& f) { f("product", &m_Product); }

bool ThewPackItem::UpdateView() {
    auto* store = Service<Store>::Get();
    auto product = store ? store->Find(m_Product) : std::nullopt;
    if (!product) return false;
    Bind(*GetNode());
    float discount = YmLanguageManager::Instance().IsChinese() ? (100 - product->discount) / 10 : product->discount; // tenths that are paid
    _discountText->OnSetText(fmt::to_string(discount));
    _priceOfPack->SetText(product->priceText);
    _countText->OnSetText(product->goods.items.Count(Reward::UnlimitedLives) / 60);
    m_Diamonds->SetText(std::to_string(product->goods.diamonds));
    return true;
}

void ThewPackItem::OnPackBuyClicked() {
    if (OnItemClickCallback) OnItemClickCallback();
}
