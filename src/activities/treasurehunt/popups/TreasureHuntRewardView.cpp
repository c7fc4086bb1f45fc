#include "activities/treasurehunt/popups/TreasureHuntRewardView.h"

#include "activities/frame/rewards/RewardCells.h"
#include "activities/treasurehunt/HuntSounds.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "activities/treasurehunt/popups/TreasureHuntGiftBoxAnimationView.h"
#include "economy/bar/BarHolds.h"
#include "engine/draw/Afterimage.h"
#include "engine/layout/LayoutGroup.h"
#include "ui/dialogs/YmUIDialogManager.h"

Task<> TreasureHuntRewardView::ShowReward(HuntRun::Payout payout, [[maybe_unused]] Subscription oldBalances) {
    if (payout.prizes.empty()) co_return;
    const Subscription barIsDeaf = BarHolds::HoldTouch();
    HuntPrizes bags;
    std::ranges::copy_if(payout.prizes, std::back_inserter(bags), &TreasureHuntRewardConfig::IsGiftBag);

    Ref<TreasureHuntRewardView> view = co_await YmUIDialogManager::ShowDialog<TreasureHuntRewardView>();
    if (!view || !co_await view->Run(payout.prizes, bags.empty())) co_return;
    view->OnClose();
    if (!bags.empty()) co_await TreasureHuntGiftBoxAnimationView::ShowGiftBoxAnimation(bags);
}

Task<bool> TreasureHuntRewardView::Run(HuntPrizes prizes, bool flies) {
    YmKitchenSoundsManager::Play(HuntSounds::Payout);
    std::vector<Ref<TreasureHuntPropsItem>> cells;
    for (auto* prize : prizes)
        cells.emplace_back(&TreasureHuntPropsItem::Add(*m_CellPattern, *_rewardContainer, *prize))->GetNode()->SetScale(0.f);
    Tween popping;
    for (auto& cell : cells) {
        co_await Seconds(0.05f);
        if (!Alive()) co_return false;
        popping = cell->TriggerScale();
    }
    co_await popping;
    if (!co_await WaitForGet()) co_return false;
    if (!flies) co_return true;

    Afterimage::SetActive(*m_Scenery, false);
    _rewardContainer->Get<LayoutGroup>()->SetEnabled(false); // the rest stay in place while the first fly off
    co_await RewardCells::Collect({cells.begin(), cells.end()}, true);
    co_return Alive();
}
