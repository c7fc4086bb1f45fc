#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/frame/Task.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "level/control/LevelActivities.h"

#include <optional>
#include <vector>

struct CF1;
class Node;
class Ym_Com_ItemProp;
class Ym_Customer;
class Ym_Food;
class Ym_FightDataManager;
class Ym_Popup_Level;
class Ym_Popup_Offer;
class Ym_Popup_Win;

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
using LevelAnswer = Task<std::optional<LevelContinue>>; // none: given up

// The popups and the bookkeeping around a level. Without them every offer is declined, and the level ends with its result.
class LevelFlow {
public:
    virtual ~LevelFlow() = default;
    virtual LevelAnswer OfferSecondChance(Enum_CF2_1_m mode) = 0; // customers or time ran out
    virtual LevelAnswer OfferContinue(Enum_CF2_1_lc cause) = 0;   // a lose condition
    virtual void ShowPause() = 0;
    virtual Task<bool> ShowResult(bool won) = 0; // false when it can't open: the level is left
    virtual Task<> ShowCover() = 0;              // while a level is put together
    virtual void HideCover() = 0;
    virtual void OnStartFailed() = 0;                                // the cover is still up
    virtual void Leave(Ym_FightResultState result, Node& scene) = 0; // and takes the scene away
    virtual Task<> OfferItem(int /*item*/) { co_return; }            // none is left in stock
    virtual bool IsAnyDialogShow() = 0;                              // holds the level
    virtual std::vector<int> TakeAdvertisedBoosters() = 0;           // stored for this level; they are used up
};

// The tutorials. Without them no lesson ever shows, and what should be pointed at is done at once.
class LevelLessons {
public:
    virtual ~LevelLessons() = default;
    virtual bool IsActive() = 0;   // a lesson is showing
    virtual bool CheckStart() = 0; // the level begins: does one start?
    virtual Task<> ShowNewFood(const CF1& food) = 0;
    virtual bool CheckRunOut(Enum_CF2_1_m mode) = 0; // the first time a level runs out, a lesson leads to the offer
    virtual bool CheckBurnt(Ym_Food& food) = 0;      // the lesson about burnt food starts
    virtual Task<> PointAtCustomer(Ym_Customer& customer) = 0;
    virtual Task<> PointAtFood(Enum_CF2_1_lc cause, Ym_Food& food) = 0;

    // ---- on the popups around a level; true: a lesson starts there
    virtual bool CheckLevelPopup(Ym_Popup_Level&) { return false; } // it has shown, for the main line of world 1
    virtual bool CheckCombo(Ym_Popup_Win&, Completion<bool> /*ended*/) { return false; }
    virtual bool IsContinueFree(int /*lesson*/) { return false; } // 720, 750, 780, 800 or 820
    virtual bool CheckOffer(int /*lesson*/, Ym_Popup_Offer&) { return false; }
    // After every second loss: one of the two.
    virtual void PointAtUpgrade(Node& /*button*/, std::function<void()> /*tap*/) {}
    virtual void PointAtBooster(const CF2_1& /*row*/, Ym_Com_ItemProp&) {}
};
