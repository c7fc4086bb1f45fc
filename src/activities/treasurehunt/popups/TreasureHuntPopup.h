#pragma once
#include "activities/frame/EventPage.h"
#include "activities/treasurehunt/HuntRun.h"

// The way into a hunt: the three cards, and the tickets that the player holds.
class TreasureHuntPopup final : public EventPage {
    DIALOG(TreasureHuntPopup, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/MainPopup.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/MainPopup.prefab")
public:
    void OnShow() override;
    void OnShowed() override;

private:
    Child<Node> m_Cards{this, "Bg/cards"}, _copperGuideNode{this, "Bg/cards/copper"};
    Tap m_OnCopper{this, "Bg/cards/copper", &TreasureHuntPopup::OnItemClicked<0>};
    Tap m_OnSilver{this, "Bg/cards/silver", &TreasureHuntPopup::OnItemClicked<1>};
    Tap m_OnGold{this, "Bg/cards/gold", &TreasureHuntPopup::OnItemClicked<2>};

    const HuntTheme& Theme() const { return *HuntTheme::Of(Config->resourceName); }
    EventRules::Sheet Rules() const override { return {.key = Theme().Key("tips")}; }
    void UpdateView();
    template <int Card>
    void OnItemClicked() {
        Choose(HuntCards[Card]);
    }
    void Choose(const HuntCard& card);
};
