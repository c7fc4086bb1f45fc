#pragma once
#include "config/levels/LevelType.h"
#include "engine/core/Enum.h"
#include "engine/frame/Task.h"

#include <optional>
#include <string>
#include <vector>

struct LevelStart;
class Node;
class YmUIDialog;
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
    Ym_RewardType rewardType{};
    int count = 0;
    std::string rewardIcon;     // a picture's key; none: the one of its type
    bool ShowDoubleAni = false; // twice the count was paid, and the cell counts up to that
};

enum class Ym_ActFightDropEntryType { PopLevel, Win, Lose }; // the popup beside which tags hang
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

// How the levels of an event's own type differ from those on the map.
struct LevelKind {
    std::string coin, music;       // keys of what they pay with and of their tune; none: the plain coin, the kitchen's own
    std::string cook;              // a template in place of the face on the opening banner
    bool blue = false;             // each counts as the next level to play
    bool paysCoins = false;        // what is earned there goes to the balance
    bool devicesFromTable = false; // as far upgraded as the rows up to this one advise
    bool teachesFoods = true;      // new dishes are pointed out

    static std::optional<LevelKind> Of(LevelType type); // none for the map's levels, and while the event is absent
};

// All the moments at which an event meets a level. An entry joins by deriving from this too, and answers what it needs;
// it is asked while one of its rows is available, and always in levels of its own. docs/events.md tells more.
// Levels ask Service<LevelActivities>, which stands for all events. Without it nothing counts, and their places close up.
class LevelActivities {
public:
    struct Title { // a text with one number
        int text, number;
    };

    virtual ~LevelActivities() = default;

    // ---- what they save; all of it before any popup shows
    virtual void CheckAct(LevelStart&) {}        // each start, before the set-up: what it collects goes into params.m_ActDataList
    virtual void OnRunning(const LevelStart&) {} // the first customer may come
    virtual void CountTask(int /*taskType*/, int /*count*/) {}              // dishes and the like only once the level is won
    virtual std::vector<LevelAward> OnWin(const LevelStart&) { return {}; } // inside the win's booking
    virtual void OnLose(const LevelStart&) {}                               // saved as one, like the next
    virtual void OnClearAllActData(const LevelStart&) {}                    // the player quits in mid-level
    virtual void OnLeave(const LevelStart&, Ym_FightResultState) {}

    // ---- what they show. Their rows name tag and left icon, and say where these belong.
    virtual bool HasTag(Ym_ActFightDropEntryType, const LevelStart&) const { return true; }
    virtual bool HasLeftIcon(const LevelStart&) const { return true; }
    virtual int LeftIconScore(bool /*hardLevel*/) const { return 0; }     // what winning it would bring; 0: no number
    virtual std::string SidePanel(const LevelStart&) const { return {}; } // a template of 260 × 440, beside the offers
    virtual std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const { return {}; }

    // ---- a level type of its own; only the event that answers the first is asked the others. Its scene is an EventScene.
    virtual std::optional<LevelKind> KindOf(LevelType) const { return std::nullopt; }
    virtual std::optional<Title> PauseTitle(const LevelStart&) const { return std::nullopt; }
    virtual bool CanRestart(const LevelStart&) const { return false; } // for a price, when it is about to be given up
    // The popup of a result that is booked. False when it can't open: the level is left.
    virtual Task<bool> ShowResult(bool /*won*/, std::vector<LevelAward>) { co_return false; }

    // ---- for the popups around a level; no single event answers these
    virtual void ShowTags(Node& /*column*/, Ym_ActFightDropEntryType, const LevelStart&) {}
    virtual void ShowLeftIcons(Node& /*column*/, YmUIDialog& /*popup*/, const LevelStart&) {}
    virtual Task<> AddSideOffer(Node& /*pages*/) { co_return; }
};
