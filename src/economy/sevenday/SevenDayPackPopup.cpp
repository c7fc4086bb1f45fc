#include "economy/sevenday/SevenDayPackPopup.h"
#include "economy/shop/CurrencyCodeUpdater.h"

#include "economy/ads/YmRewardAdsManager.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/rewards/RewardReport.h"
#include "economy/services/Adverts.h"
#include "economy/shop/ShopDataConfig.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"

namespace {

const TextId WhatItHolds{9303282}, ComeEveryDay{9303283};
constexpr int FlyingDiamonds = 5;

SevenDayPackDataManager& Pack() { return SevenDayPackDataManager::Instance(); }

std::optional<Receipt> Claim(const SevenDayPackRewardData& reward) {
    const ShopDataConfig& product = *Pack().PackShopDataConfig();
    auto receipt = Booking::Give("seven-day pack", {.diamonds = reward.diamond, .bought = true}, [&] {
        reward.SetAwardObtained();
        if (Pack().IsAllRewardObtained()) product.RefPopupDataConfig()->SetActivityFinished();
    });
    if (receipt)
        ReportReward(Enum_ZraProConfig_ResSourceGet::内购获得, receipt->given, ZRAParam().PurchaseID(product.GetChannelProductID()));
    PopupEntry::RebuildIcons();
    return receipt;
}

} // namespace

void SevenDayPackPopup::OnConfig() {
    PopupBase::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::自定义动画;
    WhileOpen(PopupManager::Instance().OnNewDay.Add([this] { UpdateView(); }));
}

void SevenDayPackPopup::OnDataAssigned() {
    if (!Pack().PackShopDataConfig()) return Destroy();
    UpdateView();
    UpdateTime();
}

Node& SevenDayPackPopup::Day(const SevenDayPackRewardData& reward) const {
    return *_dayContainer->Find(fmt::format("day{}", reward.dayIndex));
}

void SevenDayPackPopup::UpdateView() {
    const SevenDayPackRewardData* today = Pack().TodaysReward();
    for (auto& reward : Pack().GetRewardDatas()) {
        Node& day = Day(reward);
        day.Find("bg_today")->SetActive(&reward == today);
        day.Find("mask")->SetActive(reward.IsAwardObtained());
        day.Find("title")->Get<YmUILangText>()->OnSetText(reward.dayIndex);
        day.Find("count")->Get<Text>()->SetText(fmt::format("x{}", reward.diamond));
    }

    bool bought = Pack().IsPackPurchased(), video = !Pack().GetOverdueRewardDatas().empty() && Adverts::Offers(VideoPlace::MissedDay);
    _descriptionText->OnSetLanCfgId(bought ? ComeEveryDay : WhatItHolds);
    CurrencyCodeUpdater::Show(*_priceText, [] { return Pack().PackShopDataConfig()->GetPriceString(); });
    _discountText->SetDiscount(Pack().PackShopDataConfig()->discount);
    m_Seal->SetActive(!bought);
    _btnPurchase->SetActive(!bought);
    _btnGet->SetActive(today);
    _btnAd->SetActive(video);
    if (video && std::exchange(_bTrackZraEvent, false)) YmRewardAdsManager::ReportButton(VideoPlace::MissedDay);
}

void SevenDayPackPopup::UpdateTime() {
    auto& clock = YmTimeSystem::Instance();
    auto step = [this](std::int64_t left) { _timeLabel->SetText(YmTimeSystem::TimeSpanFormat(left)); };
    step(Config->GetLeftCountDownTime());
    clock.CloseCountdown(_timerId);
    _timerId = clock.OpenCountdown(Config->GetLeftCountDownTime(), [this] { OnClose(); }, step, this);
}

// ---------------------------------------------------------------- buying and claiming

void SevenDayPackPopup::OnPurchaseBtnClicked() {
    YmKitchenSoundsManager::Play(Sound::Buy);
    Buy();
}

void SevenDayPackPopup::OnPayResult(int, const std::optional<Receipt>& receipt) {
    if (receipt) OnDataAssigned();
}

void SevenDayPackPopup::OnGetBtnClicked() {
    auto* today = Pack().TodaysReward();
    if (!today) return UpdateView(); // midnight has passed
    if (const auto receipt = Claim(*today)) ShowCollectionAnimation(*today, *receipt).Forget();
}

void SevenDayPackPopup::OnBtnAdClicked() {
    auto day = std::make_shared<SevenDayPackRewardData>();
    auto pay = [day]() -> std::optional<Receipt> {
        const auto missed = Pack().GetOverdueRewardDatas();
        return missed.empty() ? std::nullopt : Claim(*day = missed[0]);
    };
    auto show = [this, day](const Receipt& receipt) { ShowCollectionAnimation(*day, receipt).Forget(); };
    WhileOpen(Service<Adverts>::Get()->ShowRewardAds(VideoPlace::MissedDay, pay, show));
}

Task<> SevenDayPackPopup::ShowCollectionAnimation(SevenDayPackRewardData reward, Receipt receipt) {
    Subscription oldNumber = BarHolds::Freeze(receipt);
    UpdateView();

    {
        TouchBlock block;
        if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND, false, CurrencyBar::Right);
        YmKitchenSoundsManager::Play(Sound::CheckIn);
        co_await YmIconAnimationHelper::ShowDiamondFlyAnimation(Day(reward).WorldPosition(), FlyingDiamonds);
        co_await Seconds(0.5f);
    }

    if (!Alive()) co_return;
    if (auto* bar = CurrencyBar::Instance()) bar->Hide();
    if (Pack().IsAllRewardObtained()) OnClose();
}
