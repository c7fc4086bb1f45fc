#pragma once
#include "engine/frame/Task.h"

// The pack of chances to skip a video, as Service<SkipAdsOffer>. While it is absent, nothing comes before a video.
class SkipAdsOffer {
public:
    virtual ~SkipAdsOffer() = default;
    virtual bool NeedShowTips() = 0;
    virtual Task<bool> ShowTips() = 0; // and the pack, if the player wants; true: no video follows, as it was bought or swept away
    virtual Task<> ShowPack() = 0;     // to who turns the free diamonds down
};
