/*
 * Opens the bags one after another in a single dialog. For each bag OpenBag lays out the contents,
 * plays the opening, waits for a tap and lets the cells float off, then returns the animator to
 * its default state for the next.
 */
#include "activities/treasurehunt/popups/TreasureHuntGiftBoxAnimationView.h"

#include "activities/frame/rewards/RewardCells.h"
#include "activities/treasurehunt/HuntSounds.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "engine/layout/LayoutGroup.h"
#include "ui/dialogs/YmUIDialogManager.h"

Task<> TreasureHuntGiftBoxAnimationView::ShowGiftBoxAnimation(HuntPrizes bags) {
    auto view = co_await YmUIDialogManager::ShowDialog<TreasureHuntGiftBoxAnimationView>();
    co_await Until([&] { return !view || view->State() == YmUIDialogState::OnShowed; });
    // The dialog may go away during a bag, so it is checked before each one and again before
    // closing.
    for (auto* bag : bags)
        if (view) co_await view->OpenBag(*bag);
    if (view) view->OnClose();
}

Task<> TreasureHuntGiftBoxAnimationView::Play(std::string state) {
    _giftAniAnimator->Play(state);
    co_await _giftAniAnimator->End(state);
}

Task<> TreasureHuntGiftBoxAnimationView::OpenBag(const TreasureHuntRewardConfig& bag) {
    using enum RewardObject::Kind;
    SetSprite(_giftBoxImage, TreasureHuntRewardConfig::BagPicture(bag.box_id));
    LayoutGroup& layout = *_rewardContainer->Get<LayoutGroup>();
    layout.SetEnabled(true);
    const RewardCells::Cells cells = RewardCells::Lay(*m_CellPattern, *_rewardContainer, bag.Gift(), {Coins, Diamonds, Items, Avatars});
    YmKitchenSoundsManager::PlayDelay(Sound::GiftOpen, 1);
    co_await Play("treasure_box_open");
    if (!co_await WaitForGet()) co_return;

    // With the layout on, the group could put the cells back in their places while they rise.
    layout.SetEnabled(false);
    YmKitchenSoundsManager::Play(HuntSounds::GiftTaken);
    std::vector<Task<>> rising;
    for (auto& cell : cells) {
        cell->GetNode()->Find("taken")->SetActive(true);
        rising.push_back(dynamic_cast<TreasureHuntPropsItem&>(*cell).ShowFlyCollectionAnimation());
    }
    for (Task<>& risen : rising) co_await risen;
    // The dialog may have closed during the flight, and its animator with it.
    if (Alive()) co_await Play("treasure_box_default");
}
