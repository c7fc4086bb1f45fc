#pragma once
#include "activities/frame/EventPage.h"
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/page/TreasureHuntMainPage.h"
#include "activities/treasurehunt/popups/TreasureHuntPackPopup.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/calendar/PopupManager.h"
#include "ui/dialogs/Entrance.h"
#include "ui/ScreenLessons.h"
#include "ui/words/YmUILangText.h"

// The way into a hunt: the three cards, and the tickets that the player holds.
class TreasureHuntPopup final : public EventPage {
    DIALOG(TreasureHuntPopup, "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Magician/MainPopup.prefab",
           "Assets/Kitchen/Act_TreasureHunt/Prefab/TreasureHunt_Songkran/MainPopup.prefab")
public:
    void OnConfig() override {
        EventPage::OnConfig();
        OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    }

    void OnShow() override {
        EventPage::OnShow();
        if (!Config->IsAvailable()) return OnClose(); // it has ended below the pack
        Hunts().GiveFreeTickets(Theme());
        UpdateView();
    }

    void OnAnimationIn() override { PlayEntrance(this, *_animator, "mainpopup_in").Forget(); }

    void OnShowed() override {
        const bool first = IsFirstShow();
        EventPage::OnShowed();
        if (first && ScreenLessons::Due(LastLesson) && Hunts().GetTicketCount(HuntCards[0]) > 0) Teach().Forget();
    }

private:
    static constexpr int CopperLesson = 1030, LastLesson = 1040;

    Child<Animator> _animator{this, ""};
    Child<Node> m_Cards{this, "Bg/cards"}, _copperGuideNode{this, "Bg/cards/copper"};
    Tap m_OnCopper{this, "Bg/cards/copper", &TreasureHuntPopup::OnCopperItemClicked};
    Tap m_OnSilver{this, "Bg/cards/silver", &TreasureHuntPopup::OnSilverItemClicked};
    Tap m_OnGold{this, "Bg/cards/gold", &TreasureHuntPopup::OnGoldItemClicked};

    const HuntTheme& Theme() const { return *HuntTheme::Of(Config->resourceName); }
    EventRules::Sheet Rules() const override { return {.key = Theme().Key("tips")}; }

    void UpdateView() {
        for (const HuntCard& card : HuntCards) {
            const Node& face = *m_Cards->Find(card.metal);
            const int tickets = Hunts().GetTicketCount(card);
            face.Find("rounds")->Get<YmUILangText>()->OnSetText(HuntRun(Theme(), card).GetTotalRound());
            face.Find("count")->Get<Text>()->SetText(fmt::format("×{}", tickets));
            for (auto held : {"count", "play"}) face.Find(held)->SetActive(tickets > 0);
            face.Find("add")->SetActive(tickets < 1);
        }
    }

    Task<> Teach() {
        const bool plays = !ScreenLessons::Due(CopperLesson) || co_await ScreenLessons::Teach(CopperLesson, {_copperGuideNode.Get()});
        if (plays && Alive()) OnCopperItemClicked();
    }
    void OnCopperItemClicked() { OnItemClicked(HuntCards[0]); }
    void OnSilverItemClicked() { OnItemClicked(HuntCards[1]); }
    void OnGoldItemClicked() { OnItemClicked(HuntCards[2]); }

    void OnItemClicked(const HuntCard& card) {
        if (!Config->IsAvailable()) return OnTimeUp();
        if (Hunts().GetTicketCount(card) < 1) return LeadsTo(TreasureHuntPackPopup::Show(Theme()));
        HuntRun run(Theme(), card);
        PopupManager::Instance().ClearAllPopup();
        if (!run.StartTreasureHunt()) return;
        Completion<> closed; // the page takes the bar as this popup leaves it
        LeadsTo(Go([closed, row = Config, run]() -> Task<> {
            co_await closed;
            co_await TreasureHuntMainPage::Show(*row, run);
        }));
        OnClose([closed]() mutable { closed.Set(); });
    }
};
