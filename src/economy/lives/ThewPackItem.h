#pragma once
#include "economy/icons/DiscountLabel.h"
#include "economy/services/Store.h"
#include "engine/scene/Fields.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// The card of a pack with unlimited lives.
class ThewPackItem final : public Component, public Bound {
    COMPONENT(ThewPackItem)
public:
    int m_Product = 0; // its row of the shop
    std::function<void()> OnItemClickCallback;

    bool UpdateView() { // false: the store doesn't have it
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

    void Describe(Fields& f) override { f("product", &m_Product); }

private:
    Child<Text> _priceOfPack{this, "Bg/btn_price/price/Text"}, m_Diamonds{this, "Bg/diamonds/num"};
    Child<YmUILangText> _discountText{this, "Bg/diac/discount"}, _countText{this, "Bg/count"};
    Tap m_OnBuy{this, "Bg/btn_price", &ThewPackItem::OnPackBuyClicked};

    void OnPackBuyClicked() {
        if (OnItemClickCallback) OnItemClickCallback();
    }
};
