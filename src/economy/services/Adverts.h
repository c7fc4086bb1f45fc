#pragma once
#include "economy/booking/Reward.h"
#include "engine/core/Enum.h"
#include "engine/core/Service.h"
#include "engine/frame/Task.h"

#include <string>

// Where a video is offered. Each place has its own limit for a day.
#define VIDEO_PLACES(X) \
    X(FreeDiamonds, 101) \
    X(FreeCoins, 103) \
    X(DoubleCoins, 106) \
    X(Continue, 107) /* with more guests or seconds */ \
    X(RetryChance, 108) \
    X(Booster, 109) \
    X(LuckyWheel, 110) \
    X(MysteryGift, 111) \
    X(Life, 112) \
    X(OtherTask, 113) \
    X(Restart, 116) \
    X(MissedDay, 117)
NAMED_ENUM(VideoPlace, VIDEO_PLACES)

// Videos and interstitials. Advertising registers itself as Service<Adverts>; while it is absent, no video is offered.
class Adverts {
public:
    using Done = std::function<void()>;
    using Pay = std::function<std::optional<Receipt>()>; // none: it can't be given any more
    using Show = std::function<void(const Receipt&)>;

    virtual ~Adverts() = default;
    virtual bool IsRewardPositionAvailable(VideoPlace place) = 0;
    // Who watches to the end is paid, whatever has become of the page that asked: `pay` books the gift, and knows all by value.
    // The rest is the page's, as long as it keeps the subscription. `show` follows `pay`, or is all there is to do; `closed`
    // comes once, watched or not. Both may come before this returns, and a late video after `closed`.
    // `begun` comes when the video shows; not when it fails, nor when it is skipped.
    virtual Subscription ShowRewardAds(VideoPlace place, Pay pay, Show show, Done closed = {}, Done begun = {}) = 0;
    virtual Task<> ShowInterstitial(std::string page) = 0; // ends with it, or when none comes
    virtual int SkipChances() = 0;                         // rewards without the video

    virtual bool CanShowFreeCoinIcon() = 0;
    virtual Task<> OfferFreeCoins() = 0; // if a video is there for them
    virtual Task<> OpenFreeCoins() = 0;  // the player asked
    virtual bool IsFreeCoinsOpen() = 0;

    // These can be asked while it is absent.
    static bool Offers(VideoPlace place) {
        auto* adverts = Service<Adverts>::Get();
        return adverts && adverts->IsRewardPositionAvailable(place);
    }
    static Task<> Interstitial() {
        if (auto* adverts = Service<Adverts>::Get()) co_await adverts->ShowInterstitial("main");
    }
};
