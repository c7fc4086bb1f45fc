#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/core/Subscription.h"

#include <map>
#include <set>

// All that the controller knows of one start of a level. Each start replaces it as a whole: what is added here begins anew.
class LevelRun {
public:
    // What can hold a level. Whoever does keeps its own hold, and the level goes on when the last has ended.
    enum class Why { Lesson, Offer, Pause, Advert, Dialog };
    Subscription Hold(Why why) {
        m_Holds->insert(why);
        return Subscription([holds = std::weak_ptr(m_Holds), why] {
            if (auto all = holds.lock()) all->erase(all->find(why));
        });
    }
    bool IsHeld(Why why) const { return m_Holds->contains(why); }

    Subscription Offer; // from its cause to its answer. There is one at a time: what else goes wrong meanwhile is covered by it
    bool WatchedVideo = false;
    int ConditionCount = 0;            // continues bought in this level
    bool ConditionTriggered = false;   // a continue was offered for what must not happen
    Enum_CF2_1_lc LoseConditionType{}; // the player gave up on it
    bool LoseDoneGuideAction = false;  // the lesson after its loss was given

protected:
    bool m_Opening = false, m_FightWin = false, m_Ended = false;
    std::shared_ptr<std::multiset<Why>> m_Holds = std::make_shared<std::multiset<Why>>();
    Subscription m_Lesson, m_Dialog;
    float m_DialogGone = 0;                    // seconds since the last one closed
    bool m_PauseAsked = false, m_Away = false; // the player looks elsewhere
    float m_WaitFightEnd = 0;
    float m_FightDuration = 0, m_FightStartDuration = 0;
    int m_ComboCount = 0;
    float m_ComboSeconds = 0;
    std::map<int, double> m_NextUseItemTime; // real seconds before which an item can't be used again
    std::map<int, int> m_DailyTaskProgress;
};
