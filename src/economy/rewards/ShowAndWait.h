#pragma once
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/frame/Answer.h"

// Shows what the caller has booked, in the reward dialog or out of a box, and ends when that is gone. `options.complete` isn't called.
inline Task<> ShowAndWait(const Receipt& receipt, RewardOptions options = {}) {
    return Answer(receipt.reason, [&](auto done) {
        options.complete = std::move(done);
        CommonRewardDialog::ShowRewardAnimation(receipt, std::move(options));
    });
}

inline Task<> ShowAndWait(const YmGiftBoxRewardView::GiftBoxParam& box, const Receipt& receipt, RewardOptions options = {}) {
    return Answer(receipt.reason, [&](auto done) {
        options.complete = std::move(done);
        YmGiftBoxRewardView::ShowRewardAnimation(box, receipt, std::move(options));
    });
}
