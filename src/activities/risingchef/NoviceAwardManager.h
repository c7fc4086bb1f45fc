#pragma once
#include "config/rewards/NoviceAwardConfig.h"
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"

// Rising Chef: gifts for reaching levels of the first kitchens, each once. It lies in the main save.
class NoviceAwardManager final : public YmSingleton<NoviceAwardManager> {
public:
    using Row = NoviceAwardConfig;

    std::vector<const Row*> GetAwardDatas() const; // by id
    static Reward RewardOf(const Row& row) { return {.diamonds = row.diamond, .coins = row.coin, .items = row.PropsDictionary}; }

    static bool isAwardAvailable(const Row& row); // it is reached
    static bool IsAwardObtained(const Row& row);
    static bool IsOwed(const Row& row) { return isAwardAvailable(row) && !IsAwardObtained(row); }
    void SetAwardObtained(const Row& row); // the last one ends the event
    bool IsAllAwardObtained() const;
    int GetNotObtainedAwardCount() const;
    bool ExsitNotObtainedAward() const { return GetNotObtainedAwardCount() > 0; }

    // ---- what the popup showed last
    bool ExsitNotDisplayAward() const; // the player has come further since
    void UpdateLastDisplayAward();
    bool IsNoviceAwardDisplayed() const;
    void SetNoviceAwardDisplayed(bool displayed);
    float LastProgress() const;
    void SetLastProgress(float percent);

private:
    int LastReachedId() const; // without a gap before it
};
