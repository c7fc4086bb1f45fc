#pragma once
#include "economy/booking/Reward.h"
#include "foundation/core/YmSingleton.h"

class PopupDataConfig;

// Fresh Start: ten wins on each of a player's first three days open that day's gift. It lies in the main save, and runs once.
class DailyPassDataManager final : public YmSingleton<DailyPassDataManager> {
public:
    static constexpr int DailyTargetCount = 10, MaxAwardCount = 3;

    static PopupDataConfig* Row();
    static Reward GiftOf(int day);

    int CurrentAwardDay();               // 1 to 3, then 4; asking begins the three days
    std::int64_t SecondsLeftOf(int day); // until it ends
    bool IsActivityValid();

    int CurrentPassCount();
    void IncreasePassCount(int count);
    bool IsAwardAvailable() { return CurrentPassCount() >= DailyTargetCount; }
    bool IsAwardObtained(int day);
    bool IsAwardOwed() { return IsAwardAvailable() && !IsAwardObtained(CurrentAwardDay()); }
    void SetAwardObtained(int day); // the last one ends the event

    float LastProgress(); // the percent that the bar showed last
    void SetLastProgress(float percent);
};

inline DailyPassDataManager& DailyPass() { return DailyPassDataManager::Instance(); }
