#pragma once
#include "economy/icons/DiscountLabel.h"
#include "economy/rewards/RewardObject.h"
#include "economy/shop/ShopDataConfig.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/widgets/PropsItem.h"

// One product in an offer, on an <offer-card>: its main amount, a cell for each further thing, its discount and its price.
// What it shows is what a delivery would give now.
class PackView : public Component, public Bound {
    COMPONENT(PackView)
public:
    int m_Room = 4; // for so many cells; the content check counts
    std::function<void(int product)> m_OnBuy;

    void SetData(const ShopDataConfig& product); // grey once it is bought
    int Product() const { return m_Product; }
    static std::vector<RewardObject> CellsOf(const Reward& goods); // all but the main amount

    void Describe(Fields& f) override { f("room", &m_Room); }

private:
    int m_Product = 0;

    Child<Node> diamondNode{this, "head/diamonds"}, thewNode{this, "head/lives"}, discountNode{this, "discount"};
    Child<Text> diamondCountText{this, "head/diamonds/num"}, thewCountText{this, "head/lives/num"};
    Child<PropsItem> m_OnlyThing{this, "head/only"};
    Child<Node> m_Plain{this, "plain", MayMiss}; // words for a product without goods
    Child<Node> rewardContent{this, "goods/cells"}, rewardTemplete{this, "goods/cell"};
    Child<Text> priceText{this, "btn_buy/price/num"};
    Child<DiscountLabel> discountText{this, "discount/txt"};
    Child<YmUIButton> m_BuyButton{this, "btn_buy"};
    Child<Node> m_Bought{this, "bought"};
    Tap m_OnTap{this, "btn_buy", &PackView::OnBuyBtnClicked};

    void ShowMainAmount(const Reward& goods);
    void ShowCells(const std::vector<RewardObject>& cells);
    void OnBuyBtnClicked();
};
