#pragma once
#include "economy/booking/Booking.h"
#include "economy/flights/YmIconAni.h"
#include "economy/rewards/RewardView.h"
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "foundation/tables/Sound.h"
#include "ui/dialogs/Bound.h"
#include "ui/touch/YmInputController.h"

// A gift box flies from where it stood to the middle, shakes, bursts, and its rewards go to the bar. It is no dialog.
//     co_await YmGiftBoxRewardView::ShowReward(gift->Param(), receipt);
class YmGiftBoxRewardView final : public Component, public Bound, public YmEscapeListener {
    COMPONENT(YmGiftBoxRewardView)
public:
    struct GiftBoxParam {
        glm::vec3 worldPosition{0}; // as the interface's camera sees it
        glm::vec3 Scale{1};         // of the picture's own size
        Ref<Picture> Sprite;        // its lid is the upper half
        float Speed = 1.5f;
        Sound opens = Sound::GiftOpen;
        std::function<void()> boxFlyEndCallback; // the copy has taken off: hide your own
    };

    // What was booked, after the rewards that are on screen. Ends when it is gone.
    static Task<> ShowReward(GiftBoxParam param, const Receipt& receipt, RewardOptions options = {});

    bool OnEscapePressed() override;

private:
    Child<RewardView> m_View{this, ""};
    Child<Animator> _rootAnimator{this, ""}, giftAniAnimator{this, "gift_ani/container"};
    Child<Node> giftOpenPosition{this, "open_position"};
    Child<YmIconAni> _animationBox{this, "gift_ani"};
    Child<Image> giftBoxImage{this, "gift_ani/container/gift"}, m_LidImage{this, "gift_ani/container/lid/picture"};

    static Task<> Show(GiftBoxParam param, Receipt receipt, RewardOptions options);
    Task<> ProcessFlyAnimation(const GiftBoxParam& param);
    Task<> Open(Sound sound);
};

// Marks a gift box on a screen or on the map: a node with an Image or a SpriteRenderer.
class YmRewardGift final : public Component {
    COMPONENT(YmRewardGift)
public:
    Picture* GetGiftBoxSprite() const;
    YmGiftBoxRewardView::GiftBoxParam Param() const; // place, size and picture as they are seen now
};
