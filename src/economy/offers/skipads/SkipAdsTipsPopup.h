#pragma once
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/calendar/PopupBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/MainSave.h"

// Before a video, in China: videos can be skipped.
class SkipAdsTipsPopup final : public BareDialog {
    DIALOG(SkipAdsTipsPopup, "Assets/Kitchen/UI_Pub/Prefab/popup_skip_ads.prefab")
public:
    enum class Answer { None, Watch, Skip }; // none: it was closed with all other dialogs

    static bool NeedShowTips() { // every other day, for who has never paid and has no chance to skip
        if (!YmGameConfigManager::Instance().IsChannelCN()) return false;
        if (YmGameConfigManager::DebugMode() && YmRewardAdsManager::Instance().AlwaysShowSkipAdsTips) return true;
        if (YmRewardAdsManager::GetSkipRewardAdsChanceCount() > 0 || HasEverPaid()) return false;
        auto last = DateTime::Parse(MainSave().ReadString(KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME), DayFormat);
        return !last || YmTimeSystem::DaysSince(last->ticks / TimeSpan::TicksASecond) > 1;
    }

    static Task<Answer> Show() {
        Ref<SkipAdsTipsPopup> tips = co_await YmUIDialogManager::ShowDialog<SkipAdsTipsPopup>();
        if (!tips) co_return Answer::Watch;
        co_await PopupBase::Through(tips);
        co_return tips->m_Answer;
    }

    static bool HasEverPaid() { return StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数) > 0; }

private:
    static constexpr std::string_view KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME = "KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME", DayFormat = "yyyyMMdd";
    static DateTime Today() { return YmTimeSystem::GetCurrentDayStartDateTimeSince1970(); }

    Answer m_Answer = Answer::None;
    Tap m_OnWatch{this, {"Bg/btn_watch", "Bg/btn_close"}, &SkipAdsTipsPopup::OnCloseBtnClicked};
    Tap m_OnSkip{this, "Bg/btn_skip", &SkipAdsTipsPopup::OnSkip};

    void OnStart() override { MainSave().WriteString(KEY_SKIP_ADS_TIPS_LAST_SHOW_TIME, Today().Text(DayFormat)); }
    void OnSkip() {
        m_Answer = Answer::Skip;
        OnClose();
    }
    void OnClosed() override {
        if (m_Answer == Answer::None) m_Answer = Answer::Watch;
        YmUIDialog::OnClosed();
    }
};
