#pragma once
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"

#include <span>
#include <vector>

struct ShopDataConfig;

struct SevenDayPackRewardData {
    int dayIndex, diamond;

    bool IsAwardObtained() const;
    void SetAwardObtained() const;
    void ResetAwardStatus() const;
};

// Diamond Week: bought once, it pays on seven days in a row, the first being that of the purchase.
class SevenDayPackDataManager final : public SingleTon<SevenDayPackDataManager> {
public:
    static constexpr std::string_view ProductId = "com.pomelune.holidaydiamodpack.999";

    static ShopDataConfig* PackShopDataConfig();
    static std::span<const SevenDayPackRewardData> GetRewardDatas();

    bool IsPackPurchased() const;
    DateTime GetPackPurchaseTime() const; // its day; tick 0 when there was none
    DateTime GetRewardDeadline() const;
    int GetCurrentRewardDayIndex() const;                              // 0 without a purchase; it goes on beyond 7
    const SevenDayPackRewardData* TodaysReward() const;                // none when it is claimed
    std::vector<SevenDayPackRewardData> GetOverdueRewardDatas() const; // missed ones, the earliest first
    bool IsAllRewardObtained() const;

    void UpdatePackPurchaseTime();
    void ResetPackPurchaseStatus(); // it can be bought again
};
