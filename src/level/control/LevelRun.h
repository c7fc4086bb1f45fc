#pragma once
#include "config/kitchen/CF2_1.h"

#include <map>

// All that the controller knows of one start of a level. Each start replaces it as a whole: what is added here begins anew.
class LevelRun {
public:
    bool WatchedVideo = false;
    int ConditionCount = 0;            // continues bought in this level
    bool ConditionTriggered = false;   // a continue was offered for what must not happen
    Enum_CF2_1_lc LoseConditionType{}; // the player gave up on it
    bool LoseDoneGuideAction = false;  // the lesson after its loss was given

protected:
    bool m_Opening = false, m_FightWin = false, m_Ended = false;
    bool m_GuidePause = false, m_TriggerRetry = false, m_TriggerCondition = false, m_TriggerPause = false; // what holds it
    float m_WaitFightEnd = 0, m_DialogCheckTick = 0;
    float m_FightDuration = 0, m_FightStartDuration = 0;
    int m_ComboCount = 0;
    float m_ComboSeconds = 0;
    std::map<Enum_CF2_1_lc, double> m_ConditionTimer; // real seconds before which the same cause counts no more
    std::map<int, double> m_NextUseItemTime;          // real seconds before which an item can't be used again
    std::map<int, int> m_DailyTaskProgress;
};
