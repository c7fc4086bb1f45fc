#include "activities/winstreak/pages/WinStreakPage.h"

#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Tween.h"

EventRules::Sheet WinStreakPage::Rules() const {
    const StreakKind& kind = m_Streak.Kind();
    return {kind.Key(kind.rules), kind.rulesKey};
}

void WinStreakPage::OnShowed() {
    EventPage::OnShowed();
    if (std::exchange(IsInitEvent, false)) LeadsTo(Begin());
}

Task<> WinStreakPage::Begin() {
    m_Streak.m_Introduced = true;
    for (Row row : m_Streak.GetActivityData()) CommonRewardTips::CacheResource(row->Gift());
    co_await ShowRulesOnce();
    if (IsOpen()) co_await Present();
}

void WinStreakPage::OnPlayBtnClicked() {
    if (ShowFromLevel) OnClose();
    else OpenActivityLevelPopup();
}

Task<bool> WinStreakPage::Pause(float seconds) {
    if (IsOpen()) co_await Tween::Value(*GameObject(), 0.f, 1.f, seconds, [](float) {});
    co_return IsOpen();
}

GiftBar::Step WinStreakPage::StepOf(Row row, int target) const {
    using enum GiftBar::State;
    return {target, m_Complete || row->IsAwardObtained() ? Claimed : m_Streak.isAwardAvailable(*row) ? Ready : Ahead, row->Box()};
}

Task<bool> WinStreakPage::OpenGift(Row row, const GiftBar& bar, int step, Sound sound) {
    const bool last = m_Streak.IsLastGift(*row);
    const auto receipt = IsOpen() && Config->IsAvailable() ? m_Streak.Claim(*row, *Config) : std::nullopt;
    if (!receipt) co_return false;
    m_Complete = last;
    OnGiftBooked(row);
    if (last) PopupEntry::RebuildIcons();
    else Config->Entry().RefreshIcon();

    auto box = bar.Param(step);
    box.opens = sound;
    box.boxFlyEndCallback = WhileAlive(*this, [this] { ShowBoxes(); });
    m_OpensGift = true;
    co_await YmGiftBoxRewardView::ShowReward(box, *receipt);
    m_OpensGift = false;
    co_return true;
}
