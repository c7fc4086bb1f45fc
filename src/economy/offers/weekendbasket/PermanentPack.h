/*
 * Builds the pages from the available packs, ties each card to its product, and marks the current
 * page with dots. OnLoadRes makes the pages and OnShow lays them out and scrolls to the start;
 * m_LaidOut connects the two, so that a new set of pages is laid out once and a further showing
 * leaves the player's position alone.
 */
#pragma once
#include "economy/offers/OfferPopup.h"
#include "economy/offers/weekendbasket/PermanentPackDataManager.h"
#include "economy/shop/IAPItem.h"
#include "engine/core/Log.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "ui/lists/YmScrollPageView.h"

// The Weekend Basket: a page to swipe for each pack that is on offer. The last one shows first.
class PermanentPack final : public OfferPopup {
    DIALOG(PermanentPack, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/PermanentPack.prefab")
    PermanentPackDataManager::Rows m_Packs; // that the pages were made for
    bool m_LaidOut = false;

    Child<YmScrollPageView> m_PageView{this, "Bg/pages"};
    Child<Node> m_Pages{this, "Bg/pages/Content"}, m_Dots{this, "Bg/dots"}, m_Dot{this, "Bg/dot"};

    Task<> OnLoadRes(bool) override { // also when it comes back after a purchase
        auto packs = PermanentPackDataManager::Instance().GetAvailableConfigs();
        // Stores the new list and compares it with the old one. If the same rows are on offer, the
        // pages stay as they are.
        if (packs == std::exchange(m_Packs, packs)) co_return;
        YmGameObjectExtensions::RemoveChildren(*m_Pages);
        for (const PermanentPackConfig* pack : packs) {
            Ref<Template> made = co_await YmAsyncLoader::LoadAssetAsync<Template>(pack->PageKey());
            // The dialog may have gone while the page was loading, and its members with it.
            if (!Alive()) co_return;
            if (!made) {
                Log::Error("the page {} can't be loaded", pack->PageKey());
                // A page that fails is left out, so there can be fewer pages than packs; the code
                // below therefore counts the children of m_Pages.
                continue;
            }
            for (PackView* card : made->Instantiate(m_Pages)->FindAllIn<PackView>(Search::All))
                card->GetNode()->GetOrAdd<IAPItem>()->productID = pack->ref_product_id;
        }
        m_LaidOut = false;
        UpdateView();
    }

    void OnShow() override {
        OfferPopup::OnShow();
        if (!Alive() || std::exchange(m_LaidOut, true)) return;
        m_PageView->BreakSnap();
        m_PageView->UpdateLayout();
        // The content's width is right only after UpdateLayout. With a view of 800 and three
        // pages, 2400 wide, x becomes -1600 and the last page fills the view.
        m_PageView->SetPosition({m_PageView->GetNode()->Size().x - m_Pages->Size().x, 0});
        m_PageView->OnSelectGridChanged = [this](int page) { ShowDots(page); };
        if (m_Pages->ChildCount() < 2) m_PageView->SetDragEnable(false);
        ShowDots(m_Pages->ChildCount() - 1);
    }

    void ShowDots(int current) {
        YmGameObjectExtensions::RemoveChildren(*m_Dots);
        m_Dots->SetActive(m_Pages->ChildCount() > 1);
        for (int page = 0; page < m_Pages->ChildCount(); ++page) {
            Node* dot = Copy(*m_Dot, m_Dots);
            dot->SetActive(true);
            dot->Find("current")->SetActive(page == current);
        }
    }

    std::string Page() const override { return "PermanentPack"; }
    bool SellsMore() override { return !PermanentPackDataManager::Instance().GetAvailableConfigs().empty(); }
};
