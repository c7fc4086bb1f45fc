/*
 * Shows what the gift bags of a payout held, using the cells and the tap of HuntPrizeDialog.
 * ShowGiftBoxAnimation owns the dialog from opening to closing and feeds it one bag at a time;
 * OpenBag plays a bag to its end before the next begins.
 */
#pragma once
#include "activities/frame/rewards/RewardCells.h"
#include "activities/treasurehunt/HuntSounds.h"
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"
#include "activities/treasurehunt/popups/HuntPrizeDialog.h"
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "engine/layout/Image.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/motion/Animator.h"
#include "ui/dialogs/YmUIDialogManager.h"

// Opens the gift bags of a run, one by one.
class TreasureHuntGiftBoxAnimationView final : public HuntPrizeDialog {
    DIALOG(TreasureHuntGiftBoxAnimationView, "Assets/Kitchen/Act_TreasureHunt/Prefab/treasure_box_animation_view.prefab")
public:
    static Task<> ShowGiftBoxAnimation(HuntPrizes bags) { // ends when it is closed
        auto view = co_await YmUIDialogManager::ShowDialog<TreasureHuntGiftBoxAnimationView>();
        // The first bag waits until the dialog is fully shown. The wait also ends if the dialog is
        // gone, or it would never end.
        co_await Until([&] { return !view || view->State() == YmUIDialogState::OnShowed; });
        for (auto* bag : bags)
            if (view) co_await view->OpenBag(*bag);
        if (view) view->OnClose();
    }

private:
    Child<Animator> _giftAniAnimator{this, "Bg"};
    Child<Image> _giftBoxImage{this, "Bg/bag"};

    Task<> OpenBag(const TreasureHuntRewardConfig& bag) {
        using enum RewardObject::Kind;
        SetSprite(_giftBoxImage, TreasureHuntRewardConfig::BagPicture(bag.box_id));
        LayoutGroup& layout = *_rewardContainer->Get<LayoutGroup>();
        // Switched on again for each bag, as the one before left it off.
        layout.SetEnabled(true);
        const RewardCells::Cells cells = RewardCells::Lay(*m_CellPattern, *_rewardContainer, bag.Gift(), {Coins, Diamonds, Items, Avatars});
        YmKitchenSoundsManager::PlayDelay(Sound::GiftOpen, 1);
        co_await Play("treasure_box_open");
        // Taps during the opening don't count, since WaitForGet sets its flag only now. False
        // means that the dialog is gone, so its members must not be touched.
        if (!co_await WaitForGet()) co_return;

        layout.SetEnabled(false);
        YmKitchenSoundsManager::Play(HuntSounds::GiftTaken);
        // The flights are gathered first and awaited after, so the cells can rise together.
        std::vector<Task<>> rising;
        for (auto& cell : cells) {
            cell->GetNode()->Find("taken")->SetActive(true);
            rising.push_back(dynamic_cast<TreasureHuntPropsItem&>(*cell).ShowFlyCollectionAnimation());
        }
        for (Task<>& risen : rising) co_await risen;
        if (Alive()) co_await Play("treasure_box_default");
    }

    Task<> Play(std::string state) {
        _giftAniAnimator->Play(state);
        co_await _giftAniAnimator->End(state);
    }
};
