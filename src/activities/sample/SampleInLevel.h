#pragma once
#include "economy/icons/Competition.h"
#include "level/control/LevelActivities.h"

// What the picnic's entry does beside the map, as one more base: each win picks berries, in flag levels quickly served
// customers leave some more, and it is a race against two rivals.
class SampleInLevel : public LevelActivities, public Competition {
public:
    // ---- answered by the event
    virtual int Berries() const = 0;
    virtual std::string Basket() const = 0; // "12/24"
    virtual bool Introduced() const = 0;
    virtual void Pick(int berries) = 0;

    // ---- in a level
    void CheckAct(LevelStart& start) override;
    std::vector<LevelAward> OnWin(const LevelStart&) override;
    int LeftIconScore(bool) const override;
    std::string SidePanel(const LevelStart&) const override;
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override;

    // ---- the race
    YmLocRankState GetCurrentRankState() const override;
    Standing GetStanding(const PopupDataConfig& row) const override;
};
