#pragma once
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"

// Where the Dining Car cooks: the first day of a run picks one of its kitchens for all of it.
class Ym_DiningCarFightManager final : public SingleTon<Ym_DiningCarFightManager> {
public:
    int FightKitchenIndex = 0, FightWorld = 0, FightKitchen = 0; // 0 until one is picked

    bool StartAct(bool refresh, DateTime now);
    bool StartAct(bool refresh = false);       // picks one, if none is picked yet
    static int GetDatetimeIndex(DateTime now); // two a week, from Sunday and from Tuesday
    static int GetUserLevel();                 // the one to play; 6 when all are won

    void ChangeNextKitchen();
    bool ChangeKitchen(int world, int kitchen);

    // What the main save says of a pick; 0 where it says nothing. The date alone decides.
    static std::int64_t LoadTime();
    static int LoadFightWorld();
    static int LoadFightKitchen();

private:
    void Init() override;
    bool Pick(int index); // round and round the list, also backwards
};
