#pragma once
#include "activities/frame/EventPage.h"
#include "activities/freshstart/DailyPassDataManager.h"
#include "activities/freshstart/DailyPassDayItem.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/YmTweenProgressBar.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"
#include "userdata/player/GUserData.h"

// Fresh Start's three days, and today's wins. The gift opens by itself when the bar is full.
class DailyPassPopup final : public EventPage {
    DIALOG(DailyPassPopup, "Assets/Kitchen/Act_DailyPass/map/Prefab/DailyPass.prefab")
public:
    static Task<> ShowDailyPass(PopupDataConfig& row, bool automatic) { // within its three days; ends when it is closed
        if (DailyPass().IsActivityValid()) co_await PopupBase::Show<DailyPassPopup>(row, automatic);
    }

    void Init(Node* node) override {
        EventPage::Init(node);
        testBtn->SetActive(GUserData::CanShowDebugView());
        for (DailyPassDayItem* day : GameObject()->FindAllIn<DailyPassDayItem>(Search::All)) {
            day->m_OnTap = [this, day] { ShowGiftTips(*day->giftbox->GetNode(), DailyPass().GiftOf(day->DayIndex)); };
            day->m_OnEnded = WhileAlive(*this, [this] { UpdateView(); });
            m_Days.emplace_back(day);
        }
    }

    void OnShow() override {
        EventPage::OnShow();
        UpdateView();
    }
    void OnShowed() override {
        EventPage::OnShowed();
        LeadsTo(CheckProgressAnimation());
    }

private:
    static inline const TextId WinTen{9103010}, SeeYouTomorrow{9103012};
    static constexpr float BarSeconds = 1;
    static float Percent() { return 100.f * float(DailyPass().CurrentPassCount()) / DailyPassDataManager::DailyTargetCount; }

    bool _bIsUpdating = false;
    std::vector<Ref<DailyPassDayItem>> m_Days;
    Child<YmTweenProgressBar> _progress{this, "Bg/progress/inside"};
    Child<Text> _progressText{this, "Bg/progress/Text"};
    Child<YmUILangText> _desText{this, "Bg/description"};
    Child<Node> _playBtn{this, "Bg/btn_play"}, _giftBoxFlag{this, "Bg/garden/taken"}, testBtn{this, "Bg/btn_test"};
    Child<YmRewardGift> rewardGift{this, "Bg/garden/gift"};
    Tap m_OnPlay{this, "Bg/btn_play", &DailyPassPopup::OpenActivityLevelPopup};
    Tap m_OnGift{this, "Bg/garden/gift", &DailyPassPopup::OnCurrentDayGiftBoxClicked, {.scale = false}};
    Tap m_OnTest{this, "Bg/btn_test", &DailyPassPopup::OnTestBtnClicked};

    void UpdateView() {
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

    Task<> CheckProgressAnimation() {
        if (std::exchange(_bIsUpdating, true)) co_return;
        DailyPass().SetLastProgress(Percent());
        auto show = [this](float percent) { _progress->SetPercent(percent); };
        if (Percent() - _progress->Percent > 0.1f) co_await Tween::Value(*_progress, _progress->Percent, Percent(), BarSeconds, show);
        if (Alive() && DailyPass().IsAwardOwed()) co_await ProcessAward();
        _bIsUpdating = false;
    }

    Task<> ProcessAward() {
        const int day = DailyPass().CurrentAwardDay();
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

    void OnCurrentDayGiftBoxClicked() { ShowGiftTips(*rewardGift->GetNode(), DailyPass().GiftOf(DailyPass().CurrentAwardDay())); }

    Task<> OnTestBtnClicked() {
        DailyPass().IncreasePassCount(1);
        UpdateView();
        return CheckProgressAnimation();
    }
};
