#pragma once
#include "economy/services/Store.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// The card of a pack with unlimited lives.
class ThewPackItem final : public Component, public Bound {
    COMPONENT(ThewPackItem)
public:
    int m_Product = 0; // its row of the shop
    std::function<void()> OnItemClickCallback;

    bool UpdateView(); // false: the store doesn't have it
    void Describe(Fields& f) override;

private:
    Child<Text> _priceOfPack{this, "Bg/btn_price/price/Text"}, m_Diamonds{this, "Bg/diamonds/num"};
    Child<YmUILangText> _discountText{this, "Bg/diac/discount"}, _countText{this, "Bg/count"};
    Tap m_OnBuy{this, "Bg/btn_price", &ThewPackItem::OnPackBuyClicked};

    void OnPackBuyClicked();
};
