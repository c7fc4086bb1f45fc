#include "economy/ads/FreeDiamondsPopup.h"

#include "economy/ads/FreeDiamonds.h"
#include "economy/ads/SkipAdsOffer.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/core/Random.h"
#include "engine/layout/Toggle.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/player/MainSave.h"

namespace {
constexpr std::string_view KEY_SKIP_ADS_PACK_SHOW_FROM_DIAMOND_TIME = "KEY_SKIP_ADS_PACK_SHOW_FROM_DIAMOND_TIME";
constexpr const char* DayFormat = "yyyyMMdd";
constexpr int FullyPaidADay = 3; // later videos give one diamond
constexpr int Fewest = 2, Most = 3;

} // namespace

Task<> FreeDiamondsPopup::Show() {
    // With auto-play the icon no longer opens this popup: here it can be switched off again.
    auto configure = [](FreeDiamondsPopup& popup) { popup.showAutoPlayToggle = FreeDiamonds::AutoPlay(); };
    co_await Through(co_await YmUIDialogManager::ShowDialog<FreeDiamondsPopup>(configure));
}

void FreeDiamondsPopup::OnStart() {
    PopupBase::OnStart();
    _autoPlayToggle->SetActive(showAutoPlayToggle);
    Toggle& toggle = *_autoPlayToggle->Get<Toggle>();
    toggle.SetOnSilently(FreeDiamonds::AutoPlay());
    Own(toggle.m_OnChanged.Add(OnAutoPlayToggleEvent));
}

void FreeDiamondsPopup::OnAutoPlayToggleEvent(bool isOn) {
    FreeDiamonds::SetAutoPlay(isOn);
    YmKitchenSoundsManager::Play(Sound::Button);
}

void FreeDiamondsPopup::OnPlayBtnClicked() {
    auto pay = [] {
        int today = YmRewardAdsManager::RowOf(VideoPlace::FreeDiamonds)->GetCurrentDayDisplayCount(); // with this one
        return FreeDiamonds::Pay(today > FullyPaidADay ? 1 : Random::Shared().Range(Fewest, Most + 1));
    };
    WhileOpen(YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::FreeDiamonds, pay, [this](const Receipt& receipt) {
        Ref<FreeDiamondsPopup> kept(this);
        OnClose();
        LeadsTo(CommonRewardDialog::ShowReward(receipt));
    }));
}

void FreeDiamondsPopup::OnBtn_Close() {
    Ref<FreeDiamondsPopup> kept(this);
    OnClose();
    if (!NeedShowSkipAdsPack()) return;
    MainSave().WriteString(KEY_SKIP_ADS_PACK_SHOW_FROM_DIAMOND_TIME, YmTimeSystem::GetCurrentDateTime().Text(DayFormat));
    LeadsTo(Service<SkipAdsOffer>::Get()->ShowPack());
}

// In China, every other day, for who has no chance to skip.
bool FreeDiamondsPopup::NeedShowSkipAdsPack() {
    if (!Service<SkipAdsOffer>::Get() || !YmGameConfigManager::Instance().IsChannelCN()) return false;
    if (YmRewardAdsManager::GetSkipRewardAdsChanceCount() > 0) return false;
    auto last = DateTime::Parse(MainSave().ReadString(KEY_SKIP_ADS_PACK_SHOW_FROM_DIAMOND_TIME), DayFormat);
    return !last || YmTimeSystem::DaysSince(Stamps::Of(*last)) > 1;
}
