#pragma once
#include "economy/shop/ShopDataConfig.h"
#include "engine/layout/ScrollView.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/YmUIDialogManager.h"

#include <map>

class ShopBaseItem;

// The shop: a main page of two large cells and four small ones, and behind "more" all that is on offer.
class Shop final : public YmUIDialog {
    DIALOG(Shop, "Assets/Kitchen/UI_Pub/Prefab/Shop.prefab")
public:
    // Both end once it has closed; at once when a shop is open already.
    static Task<> Show() { return Visit(ShopDisplayType::MAIN); }
    static Task<> ShowFromMoreBill() { return Visit(ShopDisplayType::ALL); }
    static Listeners<>& OnLeftWithoutBuying(); // by its button or the back key

    void UpdateView();
    Task<> Buy(const ShopDataConfig& product);

private:
    enum class ShopDisplayType { MAIN, ALL };
    ShopDisplayType displayType = ShopDisplayType::MAIN;
    bool adjustToBill = false; // the list begins at its far end
    bool NeedRegenerateProducts = true;
    int enterPurchaseCount = 0;
    std::vector<Ref<ShopBaseItem>> products;
    std::map<std::string, Ref<Template>> m_Cells; // by key

    Child<ScrollView> m_List{this, "Bg/goods/list"};
    Child<Node> m_Large{this, "Bg/goods/list/Viewport/Content/large"}, m_Small{this, "Bg/goods/list/Viewport/Content/small"},
        m_More{this, "Bg/goods/btn_more"};
    Child<Animator> m_Return{this, "Bg/return"};
    Tap m_OnMore{this, "Bg/goods/btn_more", &Shop::OnMoreBtnClicked};
    Tap m_OnClose{this, "Bg/return/btn_close", &Shop::OnCloseBtnClicked};

    static Task<> Visit(ShopDisplayType type);
    void Init(Node* node) override;
    void OnConfig() override;
    void OnStart() override;
    Task<> OnLoadRes(bool) override;
    void OnShow() override;
    void OnShowed() override;
    void OnClose(std::function<void()> completed = {}) override;

    std::string CellKey(const ShopDataConfig& product) const; // empty: it gets no cell
    void AddCell(const ShopDataConfig& product);
    void OnMoreBtnClicked();
    void OnPayResult(const ShopDataConfig& product, const Receipt& receipt);
};
