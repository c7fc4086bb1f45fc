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

    static int CurrentAwardDay();               // 1 to 3, then 4
    static std::int64_t SecondsLeftOf(int day); // until it ends
    void WelcomeNewcomer();                     // who isn't one when the event is first met never has it
    bool IsActivityValid() const;

    int CurrentPassCount(int day = CurrentAwardDay()) const;
    void IncreasePassCount(int count);
    bool IsAwardAvailable() const { return CurrentPassCount() >= DailyTargetCount; }
    bool IsAwardObtained(int day) const;
    bool IsAwardOwed(int day = CurrentAwardDay()) const { return CurrentPassCount(day) >= DailyTargetCount && !IsAwardObtained(day); }
    void SetAwardObtained(int day); // the last one ends the event

    float LastProgress() const; // the percent that the bar showed last
    void SetLastProgress(float percent);
};

inline DailyPassDataManager& DailyPass() { return DailyPassDataManager::Instance(); }
