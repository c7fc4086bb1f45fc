#include "activities/risingchef/NoviceAwardPopup.h"

#include "activities/frame/rewards/RewardCells.h"
#include "economy/bar/BarHolds.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/RewardReport.h"
#include "engine/motion/Tween.h"
#include "ui/words/TextId.h"

static const TextId LevelNumber{9610552};
static constexpr float TitleFades = 0.15f; // seconds

static NoviceAwardManager& Awards() { return NoviceAwardManager::Instance(); }

void NoviceAwardPopup::Init(Node* node) {
    EventPage::Init(node);
    m_Rows = Awards().GetAwardDatas();
    if (!m_Rows.empty()) _finalLevelText->OnSetText(m_Rows.back()->globalLeveId, m_Rows.back()->starNum);
    m_Track->m_OnClaim = [this](int step) { LeadsTo(OnGetBtnClicked(step)); };
    m_Track->m_OnTap = [this](int step) {
        const NoviceAwardConfig& row = *m_Rows[size_t(step)];
        if (row.IsMultiAward()) ShowGiftTips(m_Track->Cell(step).Card(), Awards().RewardOf(row));
    };
}

void NoviceAwardPopup::OnShow() {
    EventPage::OnShow();
    UpdateView();
    int reached = 0, lastUncollectedIndex = -1;
    for (int step = 0; step < int(m_Rows.size()); ++step) {
        reached += Awards().isAwardAvailable(*m_Rows[size_t(step)]);
        if (Awards().IsOwed(*m_Rows[size_t(step)])) lastUncollectedIndex = step;
    }
    m_Track->CentreOn(lastUncollectedIndex);

    const float percent = m_Track->PercentAt(reached);
    m_Track->Bar().SetPercent(Awards().LastProgress(), true);
    m_Track->Bar().SetPercent(percent, std::abs(percent - Awards().LastProgress()) <= 0.1f);
    Awards().SetLastProgress(percent);
    Awards().UpdateLastDisplayAward();
    Awards().SetNoviceAwardDisplayed(true);
}

void NoviceAwardPopup::UpdateView() {
    using enum RewardTrackCell::State;
    std::vector<RewardTrack::Step> steps;
    auto ahead = Current;
    for (const NoviceAwardConfig* row : m_Rows)
        steps.push_back({.reward = Awards().RewardOf(*row),
                         .state = Awards().IsAwardObtained(*row)    ? Taken
                                  : Awards().isAwardAvailable(*row) ? Ready
                                                                    : std::exchange(ahead, Locked),
                         .number = int(steps.size()) + 1,
                         .caption = LevelNumber(row->globalLeveId, row->starNum),
                         .boxed = row->IsMultiAward()});
    m_Track->SetSteps(steps);
}

void NoviceAwardPopup::ShowHead(bool shown) {
    for (Node* node : {m_Title->GetNode(), m_Time->GetNode()}) Tween::Alpha(*node, shown ? 1 : 0, TitleFades);
}

// ---------------------------------------------------------------- claiming

Task<> NoviceAwardPopup::OnGetBtnClicked(int step) {
    const NoviceAwardConfig& row = *m_Rows[size_t(step)];
    // Single rewards may fly together, but a box needs the bar to itself.
    auto free = [&] { return !Alive() || (!m_BoxIsOpen && (!row.IsMultiAward() || !IsAnimationStatus())); };
    if (!free()) co_await Until(free);
    if (!Alive() || !Awards().IsOwed(row)) co_return;

    ++collectAnimationCount;
    ShowHead(false);
    if (row.IsMultiAward()) co_await CollectBox(m_Track->Cell(step), row);
    else co_await CollectSingle(m_Track->Cell(step), row);
    if (--collectAnimationCount == 0 && Alive()) OnAwardCollected();
}

void NoviceAwardPopup::OnAwardCollected() {
    BalanceBar::ShowNothing();
    ShowHead(true);
    if (m_TimeIsUp || Awards().IsAllAwardObtained()) EventPage::OnTimeUp();
}

Task<> NoviceAwardPopup::CollectSingle(RewardTrackCell& cell, const NoviceAwardConfig& row) {
    auto receipt = Booking::Give("rising chef", Awards().RewardOf(row), [&] { Awards().SetAwardObtained(row); });
    if (!receipt) co_return;
    Subscription oldNumbers = BarHolds::Freeze(*receipt);
    Task<> flight = RewardCells::Collect({&cell.Prize()}, false);
    OnBooked(*receipt);
    co_await flight;
}

Task<> NoviceAwardPopup::CollectBox(RewardTrackCell& cell, const NoviceAwardConfig& row) {
    auto receipt = Booking::Give("rising chef", Awards().RewardOf(row), [&] { Awards().SetAwardObtained(row); });
    if (!receipt) co_return;
    Task<> shown = YmGiftBoxRewardView::ShowReward(cell.Box().Param(), *receipt);
    OnBooked(*receipt);
    m_BoxIsOpen = true;
    co_await shown;
    m_BoxIsOpen = false;
}

void NoviceAwardPopup::OnBooked(const Receipt& receipt) {
    ReportReward(Enum_ZraProConfig_ResSourceGet::新手助力活动获得, receipt.given);
    Config->Entry().RefreshIcon();
    UpdateView();
}

void NoviceAwardPopup::OnBoxBtnClicked() {
    if (!m_Rows.empty() && !Awards().IsAwardObtained(*m_Rows.back()))
        ShowGiftTips(*_btnBox->Find("tip"), Awards().RewardOf(*m_Rows.back()));
}

// ---------------------------------------------------------------- leaving

void NoviceAwardPopup::OnClose(std::function<void()> completed) {
    if (!IsAnimationStatus()) EventPage::OnClose(std::move(completed));
}

void NoviceAwardPopup::OnGoBtnClicked() {
    if (!IsAnimationStatus()) OpenActivityLevelPopup();
}

void NoviceAwardPopup::OnTimeUp() {
    m_TimeIsUp = true;
    EventPage::OnTimeUp();
}
