/*
 * Runs the page on which a hunt is played, from opening to payout. OnOpen fills the page from the
 * run and ends in WaitForPick; a tap on a box then goes to the run first, and ShowJoker or
 * ShowPrize plays what the run answered. Each of them either closes the page or comes back through
 * UpdateView and WaitForPick. m_Busy drops taps between picks, BlockInput is lifted early when a
 * dialog needs the fingers, and m_PayingOut keeps the clock from closing the page during a payout.
 */
#include "activities/treasurehunt/page/TreasureHuntMainPage.h"

#include "activities/frame/EventRules.h"
#include "activities/treasurehunt/HuntSounds.h"
#include "activities/treasurehunt/popups/TreasureHuntExitTips.h"
#include "activities/treasurehunt/popups/TreasureHuntRewardView.h"
#include "economy/calendar/PopupDataConfig.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/draw/Afterimage.h"
#include "engine/layout/Layout.h"
#include "foundation/scene/CurvedFlight.h"
#include "ui/ScreenLessons.h"

namespace {

constexpr int RoundsLesson = 1031, BoxesLesson = 1040;
constexpr int MiddleLeft = 3;

} // namespace

Task<> TreasureHuntMainPage::Show(PopupDataConfig& row, HuntRun run) {
    const bool fits = run.FitsTables();
    if (fits && !run.IsWon()) {
        // The page keeps the row's address, so the row must live as long as the page; the run is
        // copied.
        auto bind = [&row, run](TreasureHuntMainPage& page) {
            page.m_Row = &row;
            page.m_Run = run;
        };
        co_await FullPage::Show<TreasureHuntMainPage>(run.Theme().Key("MainPage"), bind);
        co_return;
    }
    if (!fits) Log::Error("{}: the tables no longer fit its run, which ends", run.Theme().name);
    if (auto payout = run.PayOut()) co_await TreasureHuntRewardView::ShowReward(*payout, BarHolds::Freeze(payout->receipt));
}

// ---------------------------------------------------------------- coming and going

Task<> TreasureHuntMainPage::OnOpen() {
    PlayTune(HuntSounds::Tune);
    ShowBalances(CurrencyType::DIAMOND, MiddleLeft);
    _huntBoxItems = _boxContainer->FindAllIn<Box>();
    // Before UpdateView below, which goes through this list and makes the boxes hop in.
    for (Box* box : _huntBoxItems) box->InitBox(m_Run->Theme(), [this](Box& picked) { OnBoxItemClicked(picked); });
    m_Rounds->Lay(m_Run->GetTotalRound());
    for (auto* prize : m_Run->GetUserRewardList()) AddCell(*prize);
    m_Timer->Run(m_Row->GetLeftCountDownTime(), WhileAlive(*this, [this] { OnTimeUp(); }));
    UpdateView(true);
    m_Run->Report("expo", m_Run->GetUserCurrentRound());

    co_await _animator->End("mainpage_in");
    // Dialogs and lessons can be tapped from here on, while m_Busy is still true and keeps the
    // boxes from being picked.
    BlockInput(false);
    StartRoutine(Fidget());
    // The run was left at a joker, so the question comes again before any pick. On false the page
    // is closing already.
    if (m_Run->WaitsAtJoker() && !co_await AskAtJoker()) co_return;
    // Only BoxesLesson is asked about; RoundsLesson comes along with it.
    if (ScreenLessons::Due(BoxesLesson)) {
        co_await ScreenLessons::Teach(RoundsLesson, {m_Rounds->GetNode()});
        co_await ScreenLessons::Teach(BoxesLesson, {_boxContainer.Get()});
    }
    WaitForPick();
}

// Serves the finish button, the close button and the back key. In round 1 it closes without a
// question; from round 2 on it asks first.
void TreasureHuntMainPage::OnFinishBtnClicked() {
    if (!WaitsForPick()) return;
    if (m_Run->GetUserCurrentRound() < 2) Close(); // the run stays
    else StartRoutine(AskToFinish());
}

Task<> TreasureHuntMainPage::OnLeave() {
    _animator->Play("mainpage_out");
    co_await _animator->End("mainpage_out");
}

Task<> TreasureHuntMainPage::OnDescriBtnClicked() { return EventRules::ShowTips({.key = m_Run->Theme().Key("tips")}); }

// A clock that is put right ends the hunt before the count-down does.
void TreasureHuntMainPage::Update() {
    // A left time below 1 counts as over, so the page closes at 0 but not at 1.
    if (m_Run && (!m_Run->IsTreasureHuntStarted() || m_Row->GetLeftCountDownTime() < 1)) OnTimeUp();
}

void TreasureHuntMainPage::OnTimeUp() {
    // During a payout the page isn't closed here, since ShowPrize and AskToFinish close it
    // themselves when they are done.
    if (!m_PayingOut) Close();
}

// ---------------------------------------------------------------- a round

void TreasureHuntMainPage::UpdateView(bool isInitEvent) {
    const int round = m_Run->GetUserCurrentRound();
    const bool golden = HuntDraw::IsSpecialRound(round);
    Afterimage::SetActive(*_specialBg, golden);
    // The opening of the page has its own tune, so the sounds of a new round are left out then.
    if (!isInitEvent && golden) YmKitchenSoundsManager::Play(HuntSounds::GoldenRound);
    if (!isInitEvent && !golden) YmKitchenSoundsManager::Play("page_turning.mp3");
    _btnFinish->SetActive(round > 1);
    // With joker index 0 the boxes hop in anew; otherwise that box is put out of play and the rest
    // are ready at once.
    for (Box* box : _huntBoxItems) box->UpdateView(round, m_Run->GetCurrentJokerIndex());
    m_Rounds->UpdateView(round, isInitEvent);
}

TreasureHuntPropsItem& TreasureHuntMainPage::AddCell(const TreasureHuntRewardConfig& prize) {
    m_NothingYet->SetActive(false);
    Node& row = *_scrollRect->m_Content;
    auto& cell = TreasureHuntPropsItem::Add(*m_CellPattern, row, prize);
    // The row must be measured with its new cell before the offset below is worked out.
    Layout::Now(row);
    _scrollRect->StopMovement();
    // Scrolls to the newest prize at the right end. A view 600 wide with a row of 900 gets -300; a
    // row of 400 fits, and min keeps it at 0.
    _scrollRect->SetOffset({std::min(0.f, row.Parent()->Size().x - row.Size().x), 0});
    return cell;
}

Task<> TreasureHuntMainPage::Fidget() {
    for (Random chance(Random::Shared().Next());;) { // its own, so that waiting changes no prize
        co_await Seconds(float(chance.Range(1, 4)));
        // Looked at after the wait, as a pick may have begun meanwhile. A chosen box that isn't
        // ready just skips its turn.
        if (!m_Busy) chance.Pick(_huntBoxItems)->ShowStandbyAnimation();
    }
}

void TreasureHuntMainPage::WaitForPick() {
    m_Busy = false;
    BlockInput(false);
}

void TreasureHuntMainPage::OnBoxItemClicked(Box& box) {
    if (!WaitsForPick()) return;
    // The run decides before anything is shown. If it refuses, nothing on the page has changed and
    // it still waits for a pick.
    std::optional<HuntRun::Pick> pick = m_Run->PickBox(box.index);
    if (!pick) return;
    m_Busy = true;
    BlockInput(true);
    YmKitchenSoundsManager::Play(HuntSounds::BoxOpens);
    // Moves the box to the end of its siblings. Turns are not affected, because they go by the
    // box's index and _huntBoxItems keeps its order.
    box.GetNode()->SetSiblingIndex(_boxContainer->ChildCount() - 1);
    // The light follows the box sideways only and keeps its own height.
    Node& light = *_boxOpenLightAnimator->GetNode();
    light.SetWorldPosition(glm::vec2(box.GetNode()->WorldPosition().x, light.WorldPosition().y));
    _boxOpenLightAnimator->Play("light_treasure_in");
    StartRoutine(pick->prize ? ShowPrize(box, *pick) : ShowJoker(box));
}

// ---------------------------------------------------------------- a joker

Task<> TreasureHuntMainPage::ShowJoker(Box& box) {
    co_await box.ShowRewardAnimation(true, nullptr);
    co_await Seconds(0.2f);
    // For the dialog's buttons; m_Busy stays true, so the boxes don't react.
    BlockInput(false);
    if (!co_await AskAtJoker()) co_return;
    BlockInput(true);
    co_await Seconds(0.5f);
    _boxOpenLightAnimator->Play("light_treasure_out");
    // Only the joker's box leaves. The others stay, and UpdateView then marks this one as out of
    // play.
    co_await box.ShowBoxOutAnimation();
    UpdateView();
    WaitForPick();
}

Task<bool> TreasureHuntMainPage::AskAtJoker() {
    const auto choice = co_await TreasureHuntExitTips::Show(*m_Run);
    if (choice == TreasureHuntExitTips::Choice::Continue) co_return true;
    // Only a clear Leave resets the run. If the dialog was swept away, the page closes and the run
    // is left as it is, so OnOpen can ask again.
    if (choice == TreasureHuntExitTips::Choice::Leave) m_Run->ResetDataByType();
    Close();
    co_return false;
}

// ---------------------------------------------------------------- a prize

Task<> TreasureHuntMainPage::ShowPrize(Box& box, HuntRun::Pick pick) {
    const bool last = m_Run->IsWon();
    const std::optional<HuntRun::Payout> payout = last ? m_Run->PayOut() : std::nullopt; // now: the hunt may end while the box opens
    // Taken together with the payout and held through the animations, until ShowPayout takes it
    // over.
    Subscription oldBalances = payout ? BarHolds::Freeze(payout->receipt) : Subscription();
    m_PayingOut = payout.has_value();

    co_await box.ShowRewardAnimation(true, pick.prize);
    co_await ShowOtherBoxes(box, pick);
    co_await FlyIntoStrip(box, *pick.prize);
    if (payout) co_await ShowPayout(*payout, std::move(oldBalances));
    // A won run has no next round, so the page closes even when PayOut gave nothing to show.
    if (last) co_return Close();

    _boxOpenLightAnimator->Play("light_treasure_out");
    // All tasks are gathered before the first is awaited, so the boxes can leave overlapped, each
    // after its own delay. The loop below ends with the slowest.
    std::vector<Task<>> leaving;
    for (Box* one : _huntBoxItems) leaving.push_back(one->ShowBoxOutAnimation());
    for (Task<>& left : leaving) co_await left;
    UpdateView();
    // Picks are allowed at once, but a box's button comes on only when it has hopped in.
    WaitForPick();
}

Task<> TreasureHuntMainPage::ShowOtherBoxes(const Box& picked, HuntRun::Pick pick) {
    std::vector<Box*> boxes = _huntBoxItems;
    // A joker's box found earlier is out of play and has nothing to reveal. With 5 boxes, box 2
    // picked and the joker known in box 4, boxes 1, 3 and 5 open.
    std::erase_if(boxes, [&](Box* box) { return box == &picked || box->index == pick.jokerBox; });
    Random::Shared().Shuffle(boxes);
    // The joker was not found, so one of the unpicked boxes must show it, and a null prize means
    // the joker. It goes first so that the resize can't cut it off; the shuffle above decides
    // which box gets it.
    if (!pick.jokerBox) pick.others.insert(pick.others.begin(), nullptr);
    // Also drops what is too much. With 4 boxes and only the joker and 2 prizes, the fourth box
    // shows the picked prize again.
    pick.others.resize(boxes.size(), pick.prize); // a table with too few rows
    std::vector<Task<>> opening;
    for (size_t i = 0; i < boxes.size(); ++i) opening.push_back(boxes[i]->ShowRewardAnimation(false, pick.others[i]));
    for (Task<>& opened : opening) co_await opened;
}

Task<> TreasureHuntMainPage::FlyIntoStrip(Box& box, const TreasureHuntRewardConfig& prize) {
    TreasureHuntPropsItem& cell = AddCell(prize);
    // Unseen but already in the row, so that its place is known as the goal of the flight.
    cell.SetCanvasGroupAlpha(0);
    // A copy flies, since the box needs its own prize cell again in later rounds.
    Ref<Node> flier = TreasureHuntPropsItem::Add(box.Prize(), *_contenView, prize).GetNode();
    flier->SetWorldPosition(box.Prize().WorldPosition());
    flier->SetWorldScale(box.Prize().WorldScale());
    box.Prize().SetActive(false);
    _circleParticle->SetActive(false);
    co_await CurvedFlight{.to = cell.GetNode()->WorldPosition(), .scale = 0.8f}.Start(*flier);

    flier->Destroy();
    cell.SetCanvasGroupAlpha(1);
    YmKitchenSoundsManager::Play(Sound::ItemLands);
    _circleParticle->SetWorldPosition(cell.GetNode()->WorldPosition());
    _circleParticle->SetActive(true);
    co_await cell.TriggerScale();
}

// ---------------------------------------------------------------- the end

Task<> TreasureHuntMainPage::AskToFinish() {
    m_Busy = true;
    const auto choice = co_await TreasureHuntExitTips::Show(*m_Run);
    const auto payout = choice == TreasureHuntExitTips::Choice::Leave ? m_Run->PayOut() : std::nullopt;
    // The player stayed, the dialog was swept away or there was nothing to pay, so the hunt goes
    // on.
    if (!payout) co_return WaitForPick();
    m_PayingOut = true;
    co_await ShowPayout(*payout, BarHolds::Freeze(payout->receipt));
    Close();
}

Task<> TreasureHuntMainPage::ShowPayout(HuntRun::Payout payout, Subscription oldBalances) {
    // ShowPrize arrives here with input blocked, and the reward screens wait for taps.
    BlockInput(false);
    return TreasureHuntRewardView::ShowReward(std::move(payout), std::move(oldBalances));
}
