#pragma once
#include "economy/offers/OfferPopup.h"
#include "economy/offers/weekendbasket/PermanentPackDataManager.h"
#include "ui/lists/YmScrollPageView.h"

// The Weekend Basket: a page to swipe for each pack that is on offer. The last one shows first.
class PermanentPack final : public OfferPopup {
    DIALOG(PermanentPack, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/PermanentPack.prefab")
    PermanentPackDataManager::Rows m_Packs; // that the pages were made for
    bool m_LaidOut = false;

    Child<YmScrollPageView> m_PageView{this, "Bg/pages"};
    Child<Node> m_Pages{this, "Bg/pages/Content"}, m_Dots{this, "Bg/dots"}, m_Dot{this, "Bg/dot"};

    Task<> OnLoadRes(bool) override; // also when it comes back after a purchase
    void OnShow() override;
    void ShowDots(int current);

    std::string Page() const override { return "PermanentPack"; }
    bool SellsMore() override { return !PermanentPackDataManager::Instance().GetAvailableConfigs().empty(); }
};
