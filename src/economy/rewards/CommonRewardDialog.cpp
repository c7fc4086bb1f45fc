#include "economy/rewards/CommonRewardDialog.h"

#include "engine/core/Service.h"
#include "userdata/player/Progress.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// For what rooms below the economy have saved themselves.
class SavedRewards final : public RewardShow {
    void ShowDiamonds(int count) override {
        Receipt receipt{.given = {.diamonds = count}, .before = Balances::Now()};
        receipt.before.diamonds -= count;
        CommonRewardDialog::ShowReward(receipt).Forget();
    }
};
const AtGameStart start([] { Service<RewardShow>::Set(&Instances::Of<SavedRewards>()); });

} // namespace
