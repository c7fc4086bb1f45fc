#pragma once
#include "level/control/LevelActivities.h"

class YmUILangText;

// What giving up the running level would cost: an event's progress, or some things, the life among them.
class LevelStakes {
public:
    using Items = std::vector<Ym_ActFightConfirmItem>;
    using Action = std::function<void()>;

    static std::optional<Ym_ActFightConfirmCheck> OnCheckActConfirmProgress(); // the first event that has some to lose
    static Items OnCheckActConfirmItem();                                      // it stops at four or more
    // Opens the warning, if there is anything to warn of. That of an event's progress ends in one of the last two.
    static void OnCheckActConfirmPause(LevelType, std::string_view logText, Action onNoAct, Action onQuit, Action onContinue);

    static void ShowItems(const Items& items, Node& cell, YmUILangText& detail); // four at most, as copies beside the cell
};
