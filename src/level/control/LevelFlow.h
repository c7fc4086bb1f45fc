#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/frame/OneShot.h"
#include "engine/frame/Task.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <optional>
#include <vector>

struct CF1;
class Ym_Customer;
class Ym_Food;
class Ym_FightDataManager;

#define FIGHT_RESULTS(X) \
    X(Pause, 0) /* given up */ \
    X(Win, 1) \
    X(Fail, 2)
NAMED_ENUM(Ym_FightResultState, FIGHT_RESULTS)

// How the player paid to go on.
struct LevelContinue {
    bool watchedAd = false;
    int diamonds = 0; // 0: an item from the stock; -1: free
};
using LevelAnswer = OneShot<std::optional<LevelContinue>>; // none: given up

// The popups and the bookkeeping around a level. Without them every offer is declined, and the level ends with its result.
class LevelFlow {
public:
    virtual ~LevelFlow() = default;
    virtual void OfferSecondChance(Enum_CF2_1_m mode, LevelAnswer answer) = 0; // customers or time ran out
    virtual void OfferContinue(Enum_CF2_1_lc cause, LevelAnswer answer) = 0;   // a lose condition
    virtual void ShowPause() = 0;
    virtual Task<bool> ShowResult(bool won) = 0; // false when it can't open: the level is left
    virtual Task<> ShowCover() = 0;              // while a level is put together
    virtual void HideCover() = 0;
    virtual void OfferItem(int /*item*/, OneShot<> closed) { closed(); } // none is left in stock
    virtual bool IsAnyDialogShow() = 0;                                  // holds the level
    virtual std::vector<int> TakeAdvertisedBoosters() = 0;               // stored for this level; they are used up
};

// The tutorials. Without them no lesson ever shows, and what should be pointed at is done at once.
class LevelLessons {
public:
    virtual ~LevelLessons() = default;
    virtual bool IsActive() = 0;   // a lesson is showing
    virtual bool CheckStart() = 0; // the level begins: does one start?
    virtual void ShowNewFood(const CF1& food, OneShot<> done) = 0;
    virtual bool CheckRunOut(Enum_CF2_1_m mode) = 0; // the first time a level runs out, a lesson leads to the offer
    virtual bool CheckBurnt(Ym_Food& food) = 0;      // the lesson about burnt food starts
    virtual void PointAtCustomer(Ym_Customer& customer, OneShot<> done) = 0;
    virtual void PointAtFood(Enum_CF2_1_lc cause, Ym_Food& food, OneShot<> done) = 0;
};

// Events and daily tasks that count along. Without them nothing counts.
class LevelActivities {
public:
    virtual ~LevelActivities() = default;
    virtual void CountTask(int taskType, int count) = 0; // only what a won level earned
    virtual void OnItemUse(int item) = 0;
};
