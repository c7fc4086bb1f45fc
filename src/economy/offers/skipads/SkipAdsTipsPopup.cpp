#include "economy/offers/skipads/SkipAdsTipsPopup.h"

#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/MainSave.h"

namespace {

constexpr std::string_view KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME = "KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME", DayFormat = "yyyyMMdd";

DateTime Today() { return YmTimeSystem::GetCurrentDayStartDateTimeSince1970(); }

} // namespace

bool SkipAdsTipsPopup::HasEverPaid() { return StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) > 0; }

bool SkipAdsTipsPopup::NeedShowTips() {
    if (!YmGameConfigManager::Instance().IsChannelCN()) return false;
    if (YmGameConfigManager::DebugMode() && YmRewardAdsManager::Instance().AlwaysShowSkipAdsTips) return true;
    if (YmRewardAdsManager::GetSkipRewardAdsChanceCount() > 0 || HasEverPaid()) return false;
    auto last = DateTime::Parse(MainSave().ReadString(KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME), DayFormat);
    return !last || YmTimeSystem::DaysSince(last->ticks / TimeSpan::TicksASecond) > 1;
}

Task<SkipAdsTipsPopup::Answer> SkipAdsTipsPopup::Show() {
    Ref<SkipAdsTipsPopup> tips = co_await YmUIDialogManager::ShowDialog<SkipAdsTipsPopup>();
    if (!tips) co_return Answer::Watch;
    co_await PopupBase::Through(tips);
    co_return tips->m_Answer;
}

void SkipAdsTipsPopup::OnStart() { MainSave().WriteString(KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME, Today().Text(DayFormat)); }

void SkipAdsTipsPopup::OnShow() {
    YmUIDialog::OnShow();
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
}

void SkipAdsTipsPopup::OnSkip() {
    m_Answer = Answer::Skip;
    OnClose();
}

void SkipAdsTipsPopup::OnClosed() {
    if (m_Answer == Answer::None) m_Answer = Answer::Watch;
    YmUIDialog::OnClosed();
}
