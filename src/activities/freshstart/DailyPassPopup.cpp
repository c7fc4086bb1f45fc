#include "activities/freshstart/DailyPassPopup.h"

#include "activities/freshstart/DailyPassDataManager.h"
#include "economy/calendar/PopupEntry.h"
#include "engine/motion/Tween.h"
#include "ui/words/TextId.h"
#include "userdata/player/GUserData.h"

static const TextId WinTen{9103010}, SeeYouTomorrow{9103012};
static constexpr float BarSeconds = 1;

static float Percent() { return 100.f * float(DailyPass().CurrentPassCount()) / DailyPassDataManager::DailyTargetCount; }

Task<> DailyPassPopup::ShowDailyPass(PopupDataConfig& row, bool automatic) {
    if (DailyPass().IsActivityValid()) co_await PopupBase::Show<DailyPassPopup>(row, automatic);
}

void DailyPassPopup::Init(Node* node) {
    EventPage::Init(node);
    testBtn->SetActive(GUserData::CanShowDebugView());
    for (DailyPassDayItem* day : GameObject()->FindAllIn<DailyPassDayItem>(Search::All)) {
        day->m_OnTap = [this, day] { ShowGiftTips(*day->giftbox->GetNode(), DailyPass().GiftOf(day->DayIndex)); };
        day->m_OnEnded = WhileAlive(*this, [this] { UpdateView(); });
        m_Days.emplace_back(day);
    }
}

void DailyPassPopup::OnShow() {
    EventPage::OnShow();
    UpdateView();
}

void DailyPassPopup::OnShowed() {
    EventPage::OnShowed();
    LeadsTo(CheckProgressAnimation());
}

void DailyPassPopup::UpdateView() {
    const int today = DailyPass().CurrentAwardDay();
    const bool taken = DailyPass().IsAwardObtained(today);
    for (auto& day : m_Days) {
        day->UpdateView();
        if (day->DayIndex == today) rewardGift->GetNode()->Get<Image>()->SetPicture(day->giftbox->m_Picture.Get());
    }
    _progress->SetPercent(std::min(DailyPass().LastProgress(), Percent()));
    _progressText->SetText(fmt::format("{}/{}", DailyPass().CurrentPassCount(), DailyPassDataManager::DailyTargetCount));
    _desText->OnSetLanCfgId(taken ? SeeYouTomorrow : WinTen);
    _playBtn->SetActive(!DailyPass().IsAwardAvailable());
    _giftBoxFlag->SetActive(taken);
    rewardGift->GetNode()->SetActive(!taken);
}

Task<> DailyPassPopup::CheckProgressAnimation() {
    if (std::exchange(_bIsUpdating, true)) co_return;
    DailyPass().SetLastProgress(Percent());
    auto show = [this](float percent) { _progress->SetPercent(percent); };
    if (Percent() - _progress->Percent > 0.1f) co_await Tween::Value(*_progress, _progress->Percent, Percent(), BarSeconds, show);
    if (Alive() && DailyPass().IsAwardOwed()) co_await ProcessAward();
    _bIsUpdating = false;
}

Task<> DailyPassPopup::ProcessAward() {
    const int day = DailyPass().CurrentAwardDay();
    if (YmGiftBoxRewardView::IsOpen()) co_return;
    auto receipt = Booking::Give("fresh start", DailyPass().GiftOf(day), [&] { DailyPass().SetAwardObtained(day); });
    if (!receipt) co_return;
    Task<> shown = YmGiftBoxRewardView::ShowReward(rewardGift->Param(), *receipt);
    rewardGift->GetNode()->SetActive(false);
    PopupEntry::RebuildIcons();
    co_await shown;
    if (!Alive()) co_return;
    if (Config->IsActivityFinished()) OnClose();
    else UpdateView();
}

void DailyPassPopup::OnCurrentDayGiftBoxClicked() {
    ShowGiftTips(*rewardGift->GetNode(), DailyPass().GiftOf(DailyPass().CurrentAwardDay()));
}

Task<> DailyPassPopup::OnTestBtnClicked() {
    DailyPass().IncreasePassCount(1);
    UpdateView();
    return CheckProgressAnimation();
}
