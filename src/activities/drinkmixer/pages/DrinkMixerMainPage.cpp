#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"

#include "activities/drinkmixer/pages/DrinkMixerRewardsPopup.h"
#include "activities/drinkmixer/pages/DrinkMixerTransDialog.h"
#include "activities/frame/rewards/FirstReward.h"
#include "economy/bar/BarHolds.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/messages/FloatTips.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"

namespace {

const AssetKey rules("Assets/Kitchen/Act_DrinkMixer/map/Prefab/tips.prefab");
const TextId NoBottles{9303343};
constexpr int StarterBottles = 5;
constexpr int TableLesson = 1050, PrizeLesson = 1060, BottlesLesson = 1070, RightLesson = 1080, WrongLesson = 1090;

const std::vector<int>& Colors() { return Mixer().GetCurrentMixConfig()->BottleColors; }

Task<bool> Teach(int lesson, std::vector<Ref<Node>> targets) {
    if (targets.empty() || !targets.front()) co_return false;
    co_return co_await ScreenLessons::Teach(lesson, std::move(targets));
}

Task<> Undisturbed(Task<> sequence) {
    const TouchBlock block;
    co_await sequence;
}

} // namespace

EventRules::Sheet DrinkMixerMainPage::HowToPlay() { return {rules, DrinkMixerManager::KEY_DM_GUIDE_FLAG}; }

Task<> DrinkMixerMainPage::Show(PopupDataConfig& row) {
    if (!Mixer().GetCurrentMixConfig() || !Mixer().GetFinalMixConfig()) co_return;
    co_await Through(co_await YmUIDialogManager::ShowDialog<DrinkMixerMainPage>([&](DrinkMixerMainPage& page) {
        page.invokeDismissDelegate = false;
        page.SetConfig(row);
    }));
}

void DrinkMixerMainPage::OnDataAssigned() {
    if (ScreenLessons::Due(TableLesson) && Mixer().GetCurrentUserScore() < 1) Mixer().IncreaseUserScore(StarterBottles);
    m_Board->m_OnTableBottle = [this](int color) { m_Busy ? void() : OnTableBottleItemClicked(color).Forget(); };
    m_Board->m_OnPlacedBottle = [this](int color) { m_Busy ? void() : OnRoundBottleItemClicked(color).Forget(); };
    Mixer().BeginLevel();
    m_Board->Show(Mixer().GetUserRoundRecord(), Colors());
    UpdateView();
    Mixer().ReportShown();
}

void DrinkMixerMainPage::UpdateView() {
    UpdateUserBottleCount();
    _progressBar->UpdateProgress(Mixer().GetCurrentUserLevel());
    UpdateLevelReward();
}

void DrinkMixerMainPage::UpdateLevelReward() {
    _levelText->OnSetText(Mixer().GetCurrentUserLevel());
    FirstReward::Show(*_levelAwardIcon, Mixer().GetCurrentMixConfig()->Gift(), FirstReward::Coins).Forget();
}

void DrinkMixerMainPage::UpdateUserBottleCount() { _userBottleCount->SetText(std::to_string(Mixer().GetCurrentUserScore())); }

void DrinkMixerMainPage::OnShowed() {
    EventPage::OnShowed();
    if (!std::exchange(m_Begun, true)) OnUpdateViewComplete().Forget();
}

Task<> DrinkMixerMainPage::OnUpdateViewComplete() {
    co_await ShowRulesOnce();
    if (!Alive()) co_return;
    co_await CheckGuideInit();
    m_Busy = false;
    co_await CheckUserActionResult(); // a full round that the last visit left behind
}

Task<> DrinkMixerMainPage::CheckGuideInit() {
    const bool followed = co_await Teach(TableLesson, {m_Board->Table()});
    if (followed && Alive()) OnTableBottleItemClicked(int(BottleColor::RED)).Forget();
    co_await Teach(PrizeLesson, {_progressGuideNode.Get(), _awardBoxGuideNode.Get()});
    co_await Teach(BottlesLesson, {_userBottleGuideNode.Get()});
}

void DrinkMixerMainPage::OnUpdateDialog(float) {
    if (!m_Busy && !Closing() && !Mixer().IsMainPopupDisplayed()) OnClose(); // the next run has wiped this one
}

void DrinkMixerMainPage::OnClose(std::function<void()> completed) {
    if (!m_Busy) EventPage::OnClose(std::move(completed));
}

// ---------------------------------------------------------------- taps

Task<> DrinkMixerMainPage::OnTableBottleItemClicked(int color) {
    if (Mixer().GetCurrentUserScore() < 1) co_return FloatTips::ShowTips(NoBottles());
    const std::optional<int> stage = Mixer().Place(color);
    if (!stage) co_return;
    UpdateUserBottleCount();
    co_await m_Board->Place(color, *stage);
    co_await CheckUserActionResult();
}

Task<> DrinkMixerMainPage::OnRoundBottleItemClicked(int color) {
    if (!Mixer().TakeBack(color)) co_return;
    UpdateUserBottleCount();
    co_await m_Board->TakeBack(color);
}

void DrinkMixerMainPage::OnFinalGiftBoxClicked() {
    if (!m_Busy) ShowGiftTips(*_finalGiftBox->GetNode()->Find("tip"), Mixer().GetFinalMixConfig()->Gift());
}

// The bottle in the air may be the last: its check would run behind the rules.
Task<> DrinkMixerMainPage::OnTipsBtnClicked() {
    if (IsIdle()) co_await EventPage::OnTipsBtnClicked();
}

Task<> DrinkMixerMainPage::OnAwardBoxClicked() {
    if (!IsIdle() || !Mixer().IsActAvailable()) co_return;
    const bool plays = co_await DrinkMixerRewardsPopup::Show(*Config);
    if (plays && Alive()) OpenActivityLevelPopup();
}

// ---------------------------------------------------------------- a full round

Task<> DrinkMixerMainPage::CheckUserActionResult() {
    if (!Alive() || Closing() || !IsIdle()) co_return;
    const std::optional<DrinkMixerManager::Verdict> verdict = Mixer().Check();
    if (!verdict) co_return;
    m_Busy = true;
    co_await Undisturbed(m_Board->CurrentRound().CheckResult(verdict->judged));
    co_await Teach(RightLesson, m_Board->CurrentRound().GetCorrectGuideNodes());
    co_await Teach(WrongLesson, m_Board->CurrentRound().GetErrorGuideNodes());
    if (!Alive()) co_return;
    if (verdict->level) co_await ProcessLevelReward(*verdict);
    else co_await Undisturbed(m_Board->OnCheckResuleFailed(verdict->judged.Next(), Colors()));
    m_Busy = false;
}

Task<> DrinkMixerMainPage::ProcessLevelReward(DrinkMixerManager::Verdict verdict) {
    co_await Undisturbed(m_Board->OnCheckResuleSucceed());
    if (!Alive()) co_return;
    Task<> shown = CommonRewardDialog::ShowReward(*verdict.level, {.keepsPrevious = true});
    Subscription boxIsShut = verdict.finalBox ? BarHolds::Freeze(*verdict.finalBox) : Subscription();
    const Subscription bottlesAreLeft = verdict.lives ? BarHolds::Freeze(*verdict.lives) : Subscription();
    co_await shown;
    boxIsShut.End();
    if (!Alive()) co_return;
    if (verdict.finalBox) co_await FinishActivity(*verdict.finalBox, verdict.leftovers);
    else co_await Undisturbed(GotoNextLevel());
}

Task<> DrinkMixerMainPage::GotoNextLevel() {
    Task<> slides = m_Board->ShowNextLevel(Mixer().GetLatestRoundRecord(), Colors());
    Node& prize = *_levelAwardIcon->GetNode();
    const float size = prize.Scale().x;
    if (co_await Tween::Scale(prize, 0.f, 0.2f, Ease::InQuad)) {
        UpdateView();
        Tween::Scale(prize, size, 0.2f, Ease::InQuad);
    }
    co_await slides;
}

Task<> DrinkMixerMainPage::FinishActivity(Receipt finalBox, int leftovers) {
    _progressBar->UpdateProgress(DrinkMixerManager::LastLevel + 1);
    const YmGiftBoxRewardView::GiftBoxParam box = _finalGiftBox->Param();
    _finalGiftBox->GetNode()->SetActive(false);
    co_await YmGiftBoxRewardView::ShowReward(box, finalBox);
    if (Alive()) co_await DrinkMixerTransDialog::Show(leftovers);
    PopupEntry::RebuildIcons();
    m_Busy = false;
    OnClose();
}
