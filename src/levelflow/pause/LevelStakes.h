#pragma once
#include "level/control/LevelActivities.h"

class YmUILangText;

// What giving up the running level would cost: an event's progress, or some things, the life among them.
class LevelStakes {
public:
    using Items = std::vector<Ym_ActFightConfirmItem>;

    static std::optional<Ym_ActFightConfirmCheck> OnCheckActConfirmProgress(); // the first event that has some to lose
    static Items OnCheckActConfirmItem();                                      // it stops at four or more
    static Task<> OnCheckActConfirmPause(); // opens the warning; with nothing to warn of, the level is left

    static void ShowItems(const Items& items, Node& cell, YmUILangText& detail); // four at most, as copies beside the cell
};
