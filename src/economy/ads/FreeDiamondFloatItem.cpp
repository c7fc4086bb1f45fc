#include "economy/ads/FreeDiamonds.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/icons/FloatItem.h"

namespace {

// The icon of the free diamonds. With auto-play, a tap starts the video, and the entry pays for it.
class FreeDiamondFloatItem final : public FloatItem {
    COMPONENT(FreeDiamondFloatItem)

    void Start() override {
        if (std::exchange(PopupEntry::Get<FreeDiamonds>().NeedSendAdsShowEvent, false)) FreeDiamonds::ReportButton();
    }
    void OnButtonClicked() override {
        if (FreeDiamonds::AutoPlay()) YmRewardAdsManager::Instance().ShowRewardAds(VideoPlace::FreeDiamonds, nullptr).End();
        else FloatItem::OnButtonClicked();
    }
};

} // namespace
