#pragma once
#include "activities/scenes/BorrowedKitchen.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

// Where the Endless Challenge cooks: a kitchen that is drawn for each ten levels.
class Ym_FightManager_EndlessChallenge final : public YmSingleton<Ym_FightManager_EndlessChallenge> {
public:
    const Saved<int> FightKitchenLv{"KEY_ENDLESS_FL", 1}; // as an old save has it; the count of passed levels decides

    BorrowedKitchen Kitchen() const; // 1-2 until one that is listed has been drawn
    static int GetUserLevel();       // 1 to 10

    bool StartAct(bool refresh = false); // false without a list; it always has a kitchen
    void ChangeRandomKitchen();          // another one, if it can
    void ChangeNextKitchen();
    bool ChangeKitchen(int worldId, int kitchenId);

private:
    Saved<int> m_World{"KEY_ENDLESS_FW"}, m_Kitchen{"KEY_ENDLESS_FK"};

    void Keep(BorrowedKitchen kitchen);
};
