#include "economy/ads/FreeDiamonds.h"
#include "economy/shop/pages/ShopBaseItem.h"

namespace {

// The free diamonds' cell in the shop. It goes once its video is watched.
class ShopFreeDiamondItem final : public ShopBaseItem {
    COMPONENT(ShopFreeDiamondItem)

    Tap m_OnPlay{this, "Bg/btn_video", &ShopFreeDiamondItem::OnPlayBtnClicked};

    void Start() override { FreeDiamonds::ReportButton(); }
    void OnPlayBtnClicked() {
        Ref<ShopFreeDiamondItem> kept(this); // a chance to skip rebuilds the shop at once
        Own(FreeDiamonds::Watch(ItemStatusChangeDelegate));
    }
};

} // namespace
