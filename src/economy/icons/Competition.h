#pragma once
#include "engine/core/Enum.h"

class PopupDataConfig;

#define RANK_STATES(X) \
    X(无效, 0)             /* there is no leaderboard */ \
    X(正常, 1)             /* it runs */ \
    X(超时结束, 2)         /* its time is up */ \
    X(玩家达成目标结束, 3) /* the player reached the goal */ \
    X(AI达成目标结束, 4)   /* a rival did */
NAMED_ENUM(YmLocRankState, RANK_STATES)

// A competition's red dot: on from the game's start until its page is seen, and again when its icon sees it end.
//     IconDot RedDot(const PopupDataConfig&) const override { return {m_Latch.Update(GetCurrentRankState())}; }
struct RedDotLatch {
    bool ShowRedDot = true; // its pages clear it
    YmLocRankState _previousRankState = YmLocRankState::无效;

    bool Update(YmLocRankState state) {
        if (ShowRedDot) return true;
        ShowRedDot = Ended(state) && !Ended(_previousRankState);
        _previousRankState = state;
        return ShowRedDot;
    }
    static bool Ended(YmLocRankState state) { return state > YmLocRankState::正常; }
};

// The role of an entry whose icon is a CompetitionFloatItem.
class Competition {
public:
    struct Standing {
        bool opened = true; // else the icon says "Start"
        bool over = false;  // it says "Finished"
        int rank = 0;       // 0: none is shown
    };

    mutable RedDotLatch m_Latch; // what was seen; in no save

    virtual ~Competition() = default;
    virtual YmLocRankState GetCurrentRankState() const = 0;
    virtual Standing GetStanding(const PopupDataConfig& row) const = 0;
};
