#pragma once
#include "config/game/Player.h"
#include "config/rewards/EndlessPartyRewardConfig.h"
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"

#include <optional>

class PopupDataConfig;

// The Gift Trail: steps that are taken in order, some of them bought. Who buys one walks the richer phase 2 next time.
// It lies in the main save.
class EndlessPartyDataManager final : public YmSingleton<EndlessPartyDataManager>, public PlayerEndlessParty {
public:
    using Step = EndlessPartyRewardConfig;
    static constexpr std::string_view Products = "com.pomelune.endlessparty"; // in all their ids

    static PopupDataConfig* Row();
    bool IsActAvailable() const;
    void ResetData(); // a new run

    std::vector<const Step*> GetRewardCfgs() const; // this run's
    std::vector<const Step*> GetRewardCfgsByPhase(int phase) const;
    const Step* GetRewardCfgByLevel(int index) const;
    const Step* GetRewardCfgByProductId(std::string_view internalProductId) const;
    static Reward RewardOf(const Step& step);

    int GetCurrentUserLevel() const override; // steps taken
    bool GetUserPaidFlag() const;
    std::optional<Receipt> TakeFree(const Step& step); // none: it isn't the next one
    void OnDelivered(const ShopDataConfig& product);   // inside its booking

private:
    const Step* Next() const { return GetRewardCfgByLevel(GetCurrentUserLevel() + 1); }
    void UpdateCurrentUserLevel(int level); // the last step ends the run
    void SetUserPaidFlag(bool paid);
};

inline EndlessPartyDataManager& GiftTrail() { return EndlessPartyDataManager::Instance(); }
