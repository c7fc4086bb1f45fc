#pragma once
#include "activities/scenes/BorrowedKitchen.h"
#include "foundation/core/YmSingleton.h"

struct CF2_1;
class Ym_FightConfig;

// Where the Endless Challenge cooks: a kitchen that is drawn for each ten levels, and kept in the main save.
class Ym_FightManager_EndlessChallenge final : public YmSingleton<Ym_FightManager_EndlessChallenge> {
public:
    BorrowedKitchen Kitchen() const; // 1-2 until one that is listed has been drawn
    static int GetUserLevel();       // 1 to 10
    static int FightKitchenLv();     // as the save has it; the count of passed levels decides

    bool StartAct(bool refresh = false); // false without a list; it always has a kitchen
    void ChangeRandomKitchen();          // another one, if it can
    void ChangeNextKitchen();
    bool ChangeKitchen(int worldId, int kitchenId);

    const CF2_1* GetLevelConfig(Ym_FightConfig& fc, int lv);
    void ResetLevelConfig() { lvConfig = nullptr; }

private:
    const CF2_1* lvConfig = nullptr;
    const Ym_FightConfig* m_RowsOf = nullptr;

    void Keep(BorrowedKitchen kitchen);
};
