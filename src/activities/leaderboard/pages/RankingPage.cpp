/*
 * Shows a competition's ranking, plays what has changed since it was last seen, and pays the
 * rewards when it is over. OnDataAssigned draws the earlier state, and OnShowed starts Run, which
 * calls UpdateView for each change of the player's place until the end. Then the last places are
 * fetched, and phase boxes are paid before the reward for the place. The page can close during any
 * wait, so IsOpen is asked again after them.
 */
#include "activities/leaderboard/pages/RankingPage.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/flights/YmFloatAnimationHelper.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

namespace {

const TextId Rewards{9100045};
constexpr float BetweenBoxes = 0.2f; // seconds
constexpr glm::vec2 FloatingCell{60, 60};

} // namespace

Task<> RankingPage::Show(CompetitionManager& manager, Options options) {
    PopupDataConfig* row = manager.Row();
    manager.Advance(); // to the places as they are now
    if (!row || !manager.GetPlayerRankData()) co_return;
    co_await Open<RankingPage>(*row, options.automatic, options.key, [&](RankingPage& page) {
        page.m_Manager = &manager;
        page.m_Options = options;
        if (!options.entrance.empty()) page.OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    });
}

// The open time noted by OnDataAssigned tells this round from a later one of the same manager.
bool RankingPage::HasItsBoard() const { return m_Manager->GetOpenTime() == m_OpenTime && m_Manager->GetPlayerRankData(); }

// As it was shown last time.
void RankingPage::OnDataAssigned() {
    m_OpenTime = m_Manager->GetOpenTime();
    m_List->_giftBoxClickCallback = [this](RankingRow& row) { OnUserItemGiftBoxClicked(row); };
    if (!HasItsBoard()) return;
    ShowList();
    if (_progress) {
        UpdatePhaseRewardsAndProgress();
        m_Manager->Report("expo", m_Manager->GetCurrentPhase());
    }
    if (m_Manager->IsOver()) ShowEnd();
}

void RankingPage::OnShowed() {
    EventPage::OnShowed();
    // The exchange lets Run start only once, however often the page is shown.
    if (!std::exchange(m_Begun, true)) LeadsTo(Run());
}

void RankingPage::OnClosed() {
    Config->Entry().RefreshIcon();
    EventPage::OnClosed();
}

// ---------------------------------------------------------------- its story

Task<> RankingPage::Run() {
    auto ended = [this] { return !HasItsBoard() || m_Manager->IsOver(); };
    // Compares the true place with the one the row displays, so the loop rests until they differ.
    auto moved = [this] { return m_Manager->GetCurrentUserRanking() != m_List->Player().Rank(); };
    if (HasItsBoard()) co_await ShowRulesOnce();
    co_await Until([&] { return !IsOpen() || InFront(); });
    while (IsOpen() && !ended()) {
        co_await UpdateView();
        // An end or a new place waits until the page is in front, so that neither plays behind a
        // box or the rules.
        co_await Until([&] { return !IsOpen() || (InFront() && (ended() || moved())); });
    }

    if (!IsOpen()) co_return;
    if (!HasItsBoard()) co_return OnClose(); // closed for the clock, or the next round has begun
    m_Manager->Advance();                    // to the last places, which are paid
    ShowEnd();
    co_await UpdateView();
    co_await ProcessLastCycleRewards();
    if (IsOpen()) co_await ProcessUserRankingReward();
}

void RankingPage::ShowList() { m_List->Show(m_Manager->GetRankData(), m_Manager->RankingRewardConfigs(), m_Manager->GetLastUserRank()); }

Task<> RankingPage::UpdateView() {
    const TouchBlock fingersOff;
    ShowList();
    // Must follow ShowList, which puts the row at the last rank; stored earlier, the new rank
    // would leave nothing to move.
    m_Manager->UpdateLastUserRank(m_Manager->GetCurrentUserRanking());
    if (m_Options.updating) m_Options.updating(*GameObject());
    // Awaited only after the list, so bar and row move together and touches stay blocked until
    // both are done.
    Task<> bar = CheckProgressAnimation();
    co_await m_List->MoveToPlace();
    co_await bar;
}

void RankingPage::ShowEnd() {
    const int place = m_Manager->GetCurrentUserRanking();
    m_Timer->ShowOver();
    _failedText->SetActive(place > m_Manager->RankingRewardThreshold());
    _descriptionText->SetActive(place == 1);
    if (_btnPlay) _btnPlay->SetActive(false);
}

// ---------------------------------------------------------------- gifts

void RankingPage::UpdatePhaseRewardsAndProgress() {
    m_Phases = m_Manager->PhaseRewardConfigs();
    _progress->m_OnTap = [this](int step) { LeadsTo(OnPhaseGiftBoxClicked(step)); };
    ShowBoxes(false);
    // Without a score the bar starts empty, whatever progress was kept.
    _progress->SetPercent(m_Manager->GetUserScore() ? m_Manager->GetRankingLastProgress() : 0);
}

// A box that the bar hasn't reached yet waits for it, and then chimes once in a round.
void RankingPage::ShowBoxes(bool chime) {
    using enum GiftBar::State;
    // Steps are built in the order of m_Phases, because a tapped step is used as an index into
    // both.
    m_Steps.clear();
    bool news = false;
    for (const RankingRewardConfig* phase : m_Phases) {
        // Read before the sound is marked as played, so a box that is new now still counts as
        // news. Several new boxes share one sound.
        const bool owed = m_Manager->IsOwed(*phase), known = m_Manager->HasAchieveSoundPlayed(phase->id);
        if (owed && chime && !known) {
            m_Manager->SetAchieveSoundPlayed(phase->id);
            news = true;
        }
        m_Steps.push_back({phase->target,
                           phase->IsAwardObtained()   ? Claimed
                           : owed && (known || chime) ? Ready
                                                      : Ahead,
                           int(m_Steps.size()) + 1});
    }
    _progress->SetSteps(m_Steps);
    if (news) YmKitchenSoundsManager::Play(Sound::Notice);
}

Task<> RankingPage::CheckProgressAnimation() {
    if (!_progress) co_return;
    const float percent = _progress->PercentAt(m_Manager->GetUserScore());
    // Stored before the bar grows, so a page closed midway doesn't play the same growth again.
    m_Manager->UpdateRankingLastProgress(percent);
    co_await _progress->GrowTo(percent);
    if (IsOpen()) ShowBoxes(true);
}

Task<> RankingPage::OnPhaseGiftBoxClicked(int step) {
    const RankingRewardConfig& phase = *m_Phases[size_t(step)];
    if (m_Steps[size_t(step)].state != GiftBar::State::Ready) co_return ShowGiftTips(_progress->Box(step), phase.Gift());
    // While a box is open InFront is false, so a second tap claims nothing.
    const auto receipt = InFront() ? m_Manager->ClaimPhase(phase) : std::nullopt;
    if (!receipt) co_return;
    auto box = _progress->Param(step);
    // The boxes are drawn anew when the reward has flown, and only then does this one show as
    // claimed.
    box.boxFlyEndCallback = WhileAlive(*this, [this] { ShowBoxes(true); });
    co_await OpenBox(box, *receipt, Rewards());
}

// Boxes that were forgotten pay one after another.
Task<> RankingPage::ProcessLastCycleRewards() {
    const TouchBlock fingersOff;
    std::vector<Task<>> floating;
    // m_Phases is filled only where there is a progress bar, so without one the loop doesn't run.
    // A page that closes stops further claims.
    for (size_t step = 0; step < m_Phases.size() && IsOpen(); ++step) {
        const auto receipt = m_Manager->ClaimPhase(*m_Phases[step]);
        if (!receipt) continue;
        YmKitchenSoundsManager::Play(Sound::Notice);
        ShowBoxes(false);
        floating.push_back(YmFloatAnimationHelper::ShowFloatAnimation(_progress->Box(int(step)).Parent(), FloatingCell, *receipt));
        co_await Seconds(BetweenBoxes);
    }
    // The rewards start 0.2 seconds apart and overlap; touches stay blocked until the last has
    // landed.
    for (Task<>& reward : floating) co_await reward;
}

Task<> RankingPage::ProcessUserRankingReward() {
    const auto receipt = m_Manager->Settle();
    // Without a receipt there is nothing to open, and the icons stay as they are.
    if (!receipt) co_return;
    PopupEntry::RebuildIcons();
    co_await OpenBox(TakeOff(m_List->Player().Gift()), *receipt, Rewards());
}
