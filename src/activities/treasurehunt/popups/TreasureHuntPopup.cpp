#include "activities/treasurehunt/popups/TreasureHuntPopup.h"

#include "activities/treasurehunt/page/TreasureHuntMainPage.h"
#include "activities/treasurehunt/popups/TreasureHuntPackPopup.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/calendar/PopupManager.h"
#include "ui/ScreenLessons.h"
#include "ui/words/YmUILangText.h"

namespace {

constexpr int CopperLesson = 1030, LastLesson = 1040;

} // namespace

void TreasureHuntPopup::OnConfig() {
    EventPage::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
}

void TreasureHuntPopup::OnShow() {
    EventPage::OnShow();
    if (!Config->IsAvailable()) return OnClose(); // it has ended below the pack
    Hunts().GiveFreeTickets(Theme());
    UpdateView();
}

void TreasureHuntPopup::OnShowed() {
    const bool first = IsFirstShow();
    EventPage::OnShowed();
    if (first && ScreenLessons::Due(LastLesson) && Hunts().GetTicketCount(HuntCards[0]) > 0) Teach().Forget();
}

Task<> TreasureHuntPopup::Teach() {
    const bool plays = !ScreenLessons::Due(CopperLesson) || co_await ScreenLessons::Teach(CopperLesson, {_copperGuideNode.Get()});
    if (plays && Alive()) OnCopperItemClicked();
}

void TreasureHuntPopup::UpdateView() {
    for (const HuntCard& card : HuntCards) {
        const Node& face = *m_Cards->Find(card.metal);
        const int tickets = Hunts().GetTicketCount(card);
        face.Find("rounds")->Get<YmUILangText>()->OnSetText(HuntRun(Theme(), card).GetTotalRound());
        face.Find("count")->Get<Text>()->SetText(fmt::format("×{}", tickets));
        for (auto held : {"count", "play"}) face.Find(held)->SetActive(tickets > 0);
        face.Find("add")->SetActive(tickets < 1);
    }
}

void TreasureHuntPopup::OnItemClicked(const HuntCard& card) {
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
