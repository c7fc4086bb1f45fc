#pragma once
#include "activities/frame/EventPage.h"
#include "activities/treasurehunt/HuntRun.h"
#include "ui/dialogs/Entrance.h"

// The way into a hunt: the three cards, and the tickets that the player holds.
class TreasureHuntPopup final : public EventPage {
    DIALOG(TreasureHuntPopup, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/MainPopup.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/MainPopup.prefab")
public:
    void OnConfig() override;
    void OnShow() override;
    void OnAnimationIn() override { PlayEntrance(this, *_animator, "mainpopup_in").Forget(); }
    void OnShowed() override;

private:
    Child<Animator> _animator{this, ""};
    Child<Node> m_Cards{this, "Bg/cards"}, _copperGuideNode{this, "Bg/cards/copper"};
    Tap m_OnCopper{this, "Bg/cards/copper", &TreasureHuntPopup::OnCopperItemClicked};
    Tap m_OnSilver{this, "Bg/cards/silver", &TreasureHuntPopup::OnSilverItemClicked};
    Tap m_OnGold{this, "Bg/cards/gold", &TreasureHuntPopup::OnGoldItemClicked};

    const HuntTheme& Theme() const { return *HuntTheme::Of(Config->resourceName); }
    EventRules::Sheet Rules() const override { return {.key = Theme().Key("tips")}; }
    void UpdateView();
    Task<> Teach();
    void OnCopperItemClicked() { OnItemClicked(HuntCards[0]); }
    void OnSilverItemClicked() { OnItemClicked(HuntCards[1]); }
    void OnGoldItemClicked() { OnItemClicked(HuntCards[2]); }
    void OnItemClicked(const HuntCard& card);
};
