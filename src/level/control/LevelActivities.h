#pragma once
#include "engine/core/Enum.h"
#include "engine/frame/Task.h"

#include <optional>
#include <string>
#include <vector>

struct LevelStart;
class Node;
enum class Ym_FightResultState;

#define REWARD_TYPES(X) \
    X(钻石, 0)       /* diamonds */ \
    X(金币, 1)       /* coins */ \
    X(钥匙, 2)       /* keys */ \
    X(道具, 3)       /* an item */ \
    X(头像, 4)       /* an avatar */ \
    X(黄金券积分, 5) /* from here on: what events count */ \
    X(季节活动积分, 6) \
    X(季节活动金币, 7) \
    X(厨艺比拼_盘子数, 8) \
    X(糖果_糖果数, 9) \
    X(网球大作战_分数, 10) \
    X(摇一摇活动_分数, 11)
NAMED_ENUM(Ym_RewardType, REWARD_TYPES)

// A cell of the win popup: something that the win has paid.
struct LevelAward {
    Ym_RewardType type{};
    int count = 0;
    std::string icon;     // a picture's key; none: the one of its type
    bool doubled = false; // twice the count was paid, and the cell counts up to that
};

enum class Ym_ActFightConfirmType { Pause = 0, End = 1, Condition垃圾 = 11, Condition烤糊 = 12, Condition生气 = 13 }; // when one is warned
enum class Ym_ActFightConfirmItemType { Item, Thew };

// One thing that giving up would cost.
struct Ym_ActFightConfirmItem {
    Ym_ActFightConfirmItemType ItemType = Ym_ActFightConfirmItemType::Item;
    std::string Icon; // a picture's key
    int Count = 0;    // 0: no number is shown
};

// What giving up the running level would cost in one event: some things, or its progress.
struct Ym_ActFightConfirmCheck {
    int Order = 0; // lower ones are asked first; the life has 190
    std::vector<Ym_ActFightConfirmItem> items;
    std::string warning; // progress: the template of its warning, made of the part <level-warning>,
    std::string panel;   // and that of its bar alone, for the offers. Their components fill themselves.
};

// Events and daily tasks that count along. Without them nothing counts, and their places on the popups close up.
class LevelActivities {
public:
    enum class Popup { Level, Win, Lose };
    struct Title { // a text with one number
        int text, number;
    };

    virtual ~LevelActivities() = default;
    virtual void CountTask(int taskType, int count) = 0; // only what a won level earned
    virtual void OnItemUse(int item) = 0;

    // ---- what they save; all of it before any popup shows
    virtual void CheckAct(LevelStart&) {}                                   // each start, before the set-up: what it collects
    virtual std::vector<LevelAward> OnWin(const LevelStart&) { return {}; } // inside the win's booking
    virtual void OnLose(const LevelStart&) {}
    virtual void OnClearAllActData() {} // the player quits in mid-level
    virtual void OnLeave(const LevelStart&, Ym_FightResultState) {}

    // ---- what they show
    virtual std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) { return {}; }
    virtual bool CanRestart(const LevelStart&) { return false; }         // a level of their own that is about to be given up, for a price
    virtual void ShowTags(Node& /*column*/, Popup, const LevelStart&) {} // into the empty column beside the popup
    virtual void ShowLeftIcons(Node& /*column*/, const LevelStart&) {}   // before the level
    virtual Task<> AddSideOffer(Node& /*pages*/) { co_return; }          // a page of 260 × 440 beside an offer
    virtual std::optional<Title> PauseTitle(const LevelStart&) { return std::nullopt; } // of a level of their own
};
