#include "economy/ads/FreeDiamonds.h"

#include "economy/ads/FreeDiamondsPopup.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/services/PlayNext.h"
#include "engine/core/Random.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"

namespace {
constexpr std::string_view KEY_AUTO_PLAY = "KEY_AUTO_PLAY";
constexpr VideoPlace Place = VideoPlace::FreeDiamonds;

void PayByTable() {
    if (auto* row = YmRewardAdsManager::RowOf(Place)) FreeDiamonds::Pay(Random::Shared().Range(row->p1a, row->p1b)).Forget();
}

const PopupEntry::Register<FreeDiamonds> freeDiamonds;
} // namespace

FreeDiamonds::FreeDiamonds() {
    auto& videos = YmRewardAdsManager::Instance();
    Own(videos.OnRewardAdsStatusChanged.Add(RebuildIcons));
    // The map pays for its icon's video, which outlives the icon, and for one whose page has gone.
    Own(videos.OnUnclaimedReward.Add([this](VideoPlace place) {
        if (place != Place || !Service<PlayNext>::Get()) return;
        NeedSendAdsShowEvent = true;
        PayByTable();
    }));
}

bool FreeDiamonds::Offered() {
    PopupDataConfig* row = Get<FreeDiamonds>().Row();
    return Adverts::Offers(Place) && row && row->IsAvailable();
}

void FreeDiamonds::ReportButton() {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频曝光总次数);
    YmRewardAdsManager::ReportButton(Place);
}

Subscription FreeDiamonds::Watch(std::function<void()> rewarded) {
    return YmRewardAdsManager::Instance().ShowRewardAds(Place, [rewarded = std::move(rewarded)] {
        if (rewarded) rewarded();
        PayByTable();
    });
}

Task<> FreeDiamonds::Pay(int diamonds) {
    StatisticsManager::Send(StatisticsManager::Event::免费钻石视频点击总次数);
    Completion<> collected;
    if (!CommonRewardDialog::ShowReward("free diamonds", {.diamonds = diamonds}, {.complete = [collected]() mutable { collected.Set(); }}))
        co_return;
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(ZRAParam()
                                                            .SetResSourcePosition(Enum_ZraProConfig_ResSourceGet::视频广告获得)
                                                            .AddResouce(Enum_ZraProConfig_ResType::钻石数量, diamonds)
                                                            .AddParam("event_page", "vadgem"));
    co_await collected;
}

bool FreeDiamonds::AutoPlay() { return GUserData::Instance().GetDataBase()->ReadBool(KEY_AUTO_PLAY); }
void FreeDiamonds::SetAutoPlay(bool on) { GUserData::Instance().GetDataBase()->WriteBool(KEY_AUTO_PLAY, on); }

Task<> FreeDiamonds::Open(PopupDataConfig& row, bool automatic) { return PopupBase::Show<FreeDiamondsPopup>(row, automatic); }
bool FreeDiamonds::IsListed(PopupDataConfig&) { return Adverts::Offers(Place); }
