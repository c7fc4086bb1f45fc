#include "economy/rewards/CommonRewardDialog.h"

#include "engine/core/Service.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/YmSaveManager.h"

std::optional<Receipt> CommonRewardDialog::ShowReward(std::string reason, const Reward& reward, RewardOptions options,
                                                      const Booking::Marks& marks) {
    auto receipt = Booking::Give(std::move(reason), reward, marks);
    ShowRewardAnimation(receipt.value_or(Receipt()), std::move(options));
    return receipt;
}

namespace {

// For what rooms below the economy have saved themselves.
class SavedRewards final : public RewardShow {
    void ShowDiamonds(int count) override {
        Receipt receipt{.given = {.diamonds = count}, .before = Balances::Now()};
        receipt.before.diamonds -= count;
        CommonRewardDialog::ShowRewardAnimation(receipt);
    }
};
const AtGameStart start([] { Service<RewardShow>::Set(&Instances::Of<SavedRewards>()); });

} // namespace
