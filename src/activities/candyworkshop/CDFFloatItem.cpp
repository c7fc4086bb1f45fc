/*
 * Shows the event on the map as an icon with a progress bar, and plays what has changed since the
 * player last saw it. Fresh candies are shown first, then the bar moves on.
 */
#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/candyworkshop/CDFProgress.h"
#include "activities/candyworkshop/CDFRewardTipView.h"
#include "economy/icons/FloatItem.h"

namespace {

// Its bar pays the steps whenever the map has loaded, also those that an earlier visit left unpaid.
class CDFFloatItem final : public FloatItem {
    COMPONENT(CDFFloatItem)

    Child<CDFProgress> _progress{this, "bar"};
    Child<Node> m_Prize{this, "bar/propsItem"};
    Tap m_OnPrize{this, "bar/propsItem", &CDFFloatItem::OnPropsItemTouched, {.scale = false}};

    void UpdateItemView() override {
        FloatItem::UpdateItemView();
        _progress->UpdateView();
    }
    void OnPropsItemTouched() {
        const CDFRewardConfig* target = Candy().GetCurrentTargetRewardConfig();
        // There is no target once all steps are paid; the tap then counts as one on the icon
        // itself.
        if (target && target->GivesDoublePoints()) CDFRewardTipView::ShowTips(GetNode()).Forget();
        else OnButtonClicked();
    }

    Task<> CheckCollectionAnimation() override {
        if (const int count = Candy().GetActivityCollectCount(); count > 0) co_await ShowCollection(std::to_string(count));
        const bool lags = Candy().GetLastAnimatedCandyCount() != Candy().GetUserCurrentCandy();
        // The icon may be gone after the wait above, so Alive() has to be asked before _progress
        // is touched. The bar also runs when its count is up to date but a reached step is unpaid,
        // or when all are paid.
        if (Alive() && (lags || Candy().ExsitNotObtainedAward() || Candy().IsAllAwardObtained())) co_await _progress->UpdateProgress();
    }
};

} // namespace
