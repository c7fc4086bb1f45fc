#pragma once
#include "economy/booking/Reward.h"
#include "level/control/LevelFlow.h"

// A win's share for the piggy bank.
struct PiggyDeposit {
    int share = 0, before = 0, after = 0, capacity = 0;
    bool full = false; // it took nothing

    static std::optional<PiggyDeposit> Make(); // inside a booking; none while the bank takes no part
};

// What a win has paid, for its popup to show.
struct LevelWin {
    int basicCoins = 0, comboCoins = 0;
    bool doubled = false; // by the booster
    int stars = 0;        // of a level on the map
    Balances before;
    std::vector<LevelAward> awards;
    std::optional<PiggyDeposit> jar;
    bool saved = false; // or the disk was full

    int Coins() const { return (basicCoins + comboCoins) * (doubled ? 2 : 1); }
};

// The bookkeeping at the end of the running level. It is done before any popup is asked for, and needs none.
class Ym_FightHelper {
public:
    static LevelWin OnFightWin(); // coins, diamonds, the life, the jar, the stars and the events' scores: one booking
    static void OnFightLose();
    static void OnFightQuit(Ym_FightResultState result); // it is left, however it went
};
