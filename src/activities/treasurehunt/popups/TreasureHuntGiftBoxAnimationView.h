#pragma once
#include "activities/treasurehunt/popups/HuntPrizeDialog.h"
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"

// Opens the gift bags of a run, one by one.
class TreasureHuntGiftBoxAnimationView final : public HuntPrizeDialog {
    DIALOG(TreasureHuntGiftBoxAnimationView, "Assets/Kitchen/Act_TreasureHunt/Prefab/treasure_box_animation_view.prefab")
public:
    static Task<> ShowGiftBoxAnimation(HuntPrizes bags); // ends when it is closed

private:
    Child<Animator> _giftAniAnimator{this, "Bg"};
    Child<Image> _giftBoxImage{this, "Bg/bag"};

    Task<> OpenBag(const TreasureHuntRewardConfig& bag);
    Task<> Play(std::string state);
};
