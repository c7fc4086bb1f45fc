#include "economy/ads/FreeDiamonds.h"
#include "economy/ads/YmRewardAdsManager.h"
#include "economy/icons/FloatItem.h"

namespace {

// The icon of the free diamonds. With auto-play, a tap starts the video.
class FreeDiamondFloatItem final : public FloatItem {
    COMPONENT(FreeDiamondFloatItem)

    void Start() override {
        if (std::exchange(PopupEntry::Get<FreeDiamonds>().NeedSendAdsShowEvent, false)) FreeDiamonds::ReportButton();
    }
    void OnButtonClicked() override {
        if (FreeDiamonds::AutoPlay()) FreeDiamonds::Watch({}).End();
        else FloatItem::OnButtonClicked();
    }
};

} // namespace
