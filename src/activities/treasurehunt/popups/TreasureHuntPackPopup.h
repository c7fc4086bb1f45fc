#pragma once
#include "activities/treasurehunt/HuntTheme.h"
#include "economy/offers/OfferPopup.h"
#include "ui/lists/YmScrollPageView.h"

// Tickets for money, on two pages. It stays open after a purchase.
class TreasureHuntPackPopup final : public OfferPopup {
    DIALOG(TreasureHuntPackPopup, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/PackPopup.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/PackPopup.prefab")
public:
    static Task<> Show(const HuntTheme& theme); // while its row runs
    void OnShowed() override;

private:
    Child<YmScrollPageView> m_PageView{this, "Bg/pages"};
    Child<Node> _btnLeft{this, "Bg/btn_left"}, _btnRight{this, "Bg/btn_right"};
    Child<Node> _dotLeft{this, "Bg/dots/left/current"}, _dotRight{this, "Bg/dots/right/current"};
    Tap m_OnArrow{this, {"Bg/btn_left", "Bg/btn_right"}, &TreasureHuntPackPopup::TurnPage};

    std::string Page() const override { return "TreasureHuntPackPopup"; }
    bool SellsMore() override { return true; }
    void OnGridIndexChanged(int page);
    void TurnPage();
};
