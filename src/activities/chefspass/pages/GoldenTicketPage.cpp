#include "activities/chefspass/pages/GoldenTicketPage.h"

#include "activities/chefspass/pages/GoldenTicketFinishedPopup.h"
#include "activities/chefspass/pages/GoldenTicketPackPopup.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "ui/looks/LightControl.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"
#include "userdata/player/MainSave.h"

namespace {

const AssetKey rules("Assets/Kitchen/Act_GoldenTicket/map/Prefab/popup_gold_tips.prefab");
const TextId NeedsGoldenTicket{9304013}, NeedsTickets{9304014}, WasTaken{9304015}, BoxesHold{9615207};
constexpr int CounterLesson = 950, GoldenRowLesson = 960, FirstCardLesson = 970;
constexpr auto KEY_SHOW_GOLDEN_INIT_ANI = "KEY_SHOW_GOLDEN_INIT_ANI"; // once in a player's life

bool NeedShowFirstInAnimation() { return MainSave().ReadBool(KEY_SHOW_GOLDEN_INIT_ANI, true); }
void SetFirstInAnimationFinished() { MainSave().WriteBool(KEY_SHOW_GOLDEN_INIT_ANI, false); }

} // namespace

Task<> GoldenTicketPage::Show() { return FullPage::Show<GoldenTicketPage>(Pass().Key("GoldenTicketPage")); }
EventRules::Sheet GoldenTicketPage::Rules() { return {rules, GoldenTicketManager::GuideKey}; }

// ---------------------------------------------------------------- opening

Task<> GoldenTicketPage::OnOpen() {
    if (!Pass().IsActAvailable()) co_return Close();
    InitDialogView();
    co_await CatchUp();

    if (NeedShowFirstInAnimation()) {
        BlockInput(true);
        co_await m_Track->Sweep();
        SetFirstInAnimationFinished();
        BlockInput(false);
    }
    if (ScreenLessons::Due(FirstCardLesson)) co_await Teach();
    else co_await EventRules::ShowOnce(Rules(), this);
    for (LightControl* light : GetNode()->FindAllIn<LightControl>()) light->StartLighting();
    OnAwardCollected(); // the game ended after the last box
}

void GoldenTicketPage::InitDialogView() {
    m_Track->GenerateAwards([this](GoldenTicketRewardItem& item) { OnRewardItemClicked(item); });
    Own(m_Track->OnMoved().Add([this](glm::vec2) { RemoveTips(); }));
    Pass().UpdateLastDisplayAward();
    m_Timer->Run(*Pass().Row(), WhileAlive(*this, [this] {
        Close();
        PopupEntry::RebuildIcons();
    }));
}

void GoldenTicketPage::UpdateView() {
    const bool bought = Pass().IsGoldenTicketPackPurchased();
    m_Track->UpdateView();
    for (Node* offer : {_btnPurchaseLeft.Get(), _btnPurchaseRight.Get(), _boxLockNode.Get()}) offer->SetActive(!bought);
    for (Node* owned : {m_Activated.Get(), _giftBoxObtainCountText->GetNode()->Parent()}) owned->SetActive(bought);
    _btnGoldenTicket->Get<YmUIButton>()->m_EnableTouchScaleAni = !bought;
    _boxGet->SetActive(Pass().HasFullBox());
    _giftBoxObtainCountText->SetText(fmt::format("{}/{}", Pass().GetFinalRewardObtainedCount(), GoldenTicketManager::MAX_GIFT_BOX_COUNT));
}

Task<> GoldenTicketPage::CatchUp() {
    BlockInput(true);
    UpdateView();
    co_await m_Counter->CatchUp();
    co_await m_Track->CatchUp();
    BlockInput(false);
}

Task<> GoldenTicketPage::Teach() {
    m_Track->ScrollToStart();
    co_await ScreenLessons::Teach(CounterLesson, {_payGuideNode.Get()});
    co_await ScreenLessons::Teach(GoldenRowLesson, {_payGuideNode1.Get(), _payGuideNode2.Get()});
    if (!co_await ScreenLessons::Teach(FirstCardLesson, {m_Track->FirstCard().GetNode()})) co_return;
    Rules().SetShowGuidePopup(false);
    co_await Claim(&m_Track->FirstCard());
}

// ---------------------------------------------------------------- cards and boxes

void GoldenTicketPage::RemoveTips() {
    _textTipView->RemoveTips();
    _giftBoxTipView->RemoveTips();
}

void GoldenTicketPage::OnRewardItemClicked(GoldenTicketRewardItem& item) {
    using enum GoldenTicketRewardItem::State;
    const auto state = item.GetState();
    RemoveTips();
    if (state == Ready) StartRoutine(Claim(&item));
    else if (item.Config().IsGiftBox()) _giftBoxTipView->ShowRewardTips(item.Top(), item.Config().Gift());
    else if (state == Locked && item.Config().level == 0) OnPurchaseBtnClicked();
    else _textTipView->ShowTips(item.Top(), state == Taken ? WasTaken() : state == Locked ? NeedsGoldenTicket() : NeedsTickets());
}

Task<> GoldenTicketPage::Claim(Ref<GoldenTicketRewardItem> item) {
    const bool inDialog = item->Config().IsGiftBox() || !item->Config().AvatarIds.empty();
    const auto receipt = Pass().Claim(item->Config());
    if (!receipt) co_return;
    if (inDialog) {
        UpdateView();
        co_await CommonRewardDialog::ShowReward(*receipt);
    } else {
        YmKitchenSoundsManager::Play(Sound::Reward);
        co_await item->ShowCollectionAnimation(*m_Above);
    }
    OnAwardCollected();
}

void GoldenTicketPage::OnFinalBoxClicked() {
    RemoveTips();
    _textTipView->ShowTips(_rewardGiftBox->GetNode()->Find("tips_final")->WorldPosition(), BoxesHold());
}

Task<> GoldenTicketPage::OpenBox() {
    const auto receipt = Pass().OpenBox();
    if (!receipt) co_return;
    RemoveTips();
    _boxGet->SetActive(false);
    auto box = _rewardGiftBox->Param();
    box.boxFlyEndCallback = WhileAlive(*this, [this] { _rewardGiftBox->GetNode()->SetActive(false); });
    co_await YmGiftBoxRewardView::ShowReward(box, *receipt);
    _rewardGiftBox->GetNode()->SetActive(true);
    UpdateView();
    co_await m_Counter->CatchUp();
    OnAwardCollected();
}

Task<> GoldenTicketPage::Sell() {
    if (Pass().IsGoldenTicketPackPurchased()) co_return;
    RemoveTips();
    co_await GoldenTicketPackPopup::ShowMainPack("活动主界面");
    if (Pass().IsGoldenTicketPackPurchased()) co_await CatchUp();
}

// ---------------------------------------------------------------- closing

void GoldenTicketPage::OnBack() {
    if (Pass().TakePhasePackTurn()) LeadsTo(GoldenTicketPackPopup::ShowPhasePack);
    Close();
}

void GoldenTicketPage::OnAwardCollected() {
    if (!Pass().IsActAvailable() || !Pass().IsComplete()) return;
    Pass().SetActivityFinished();
    LeadsTo(GoldenTicketFinishedPopup::Show);
    Close();
}
