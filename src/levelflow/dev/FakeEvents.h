#pragma once
#include "economy/services/PiggyJar.h"
#include "level/control/LevelFlow.h"

// For the gallery, tests and plays: stand-ins for what the popups around a level ask of the rooms above.

struct FakeJar final : PiggyJar {
    int diamonds = 290;

    static FakeJar& Install();
    bool TakesPart() const override { return true; }
    int GetCurrentStorageDiamond() const override { return diamonds; }
    int Capacity() const override { return 450; }
    bool IsPiggyBankFull() const override { return diamonds >= Capacity(); }
    void IncreaseDiamond(int count) override { diamonds = std::min(Capacity(), diamonds + count); }
};

struct FakeEvents final : LevelActivities {
    std::vector<LevelAward> awards;
    std::vector<Ym_ActFightConfirmCheck> stakes;
    bool restarts = false;
    std::string heard; // "start win leave "

    static FakeEvents& Install();
    static std::vector<Ym_ActFightConfirmCheck> Things(int count); // of the orders 100, 110 …
    static Ym_ActFightConfirmCheck Progress();

    void CountTask(int, int) override {}
    void CheckAct(LevelStart&) override { heard += "start "; }
    std::vector<LevelAward> OnWin(const LevelStart&) override {
        heard += "win ";
        return awards;
    }
    void OnLose(const LevelStart&) override { heard += "lose "; }
    void OnClearAllActData(const LevelStart&) override { heard += "quit "; }
    void OnLeave(const LevelStart&, Ym_FightResultState) override { heard += "leave "; }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override { return stakes; }
    bool CanRestart(const LevelStart&) const override { return restarts; }
};
