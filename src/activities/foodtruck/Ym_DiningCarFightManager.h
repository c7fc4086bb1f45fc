#pragma once
#include "engine/frame/DateTime.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SavedGroup.h"

// Where the Dining Car cooks: the first day of a run picks one of its kitchens for all of it.
class Ym_DiningCarFightManager final : public SingleTon<Ym_DiningCarFightManager> {
public:
    int FightKitchenIndex = 0, FightWorld = 0, FightKitchen = 0; // 0 until one is picked

    bool StartAct(bool refresh, DateTime now);
    bool StartAct(bool refresh = false);       // picks one, if none is picked yet
    static int GetDatetimeIndex(DateTime now); // two a week, from Sunday and from Tuesday

    void ChangeNextKitchen();
    bool ChangeKitchen(int world, int kitchen);

    // What an old save may say of a pick. The date alone decides.
    const Saved<std::int64_t> LoadTime{"KEY_DINING_CAR_Datetime"};
    const Saved<int> LoadFightWorld{"KEY_DINING_CAR_FightWorld"}, LoadFightKitchen{"KEY_DINING_CAR_FightKitchen"};

private:
    void Init() override;
    bool Pick(int index); // round and round the list, also backwards
};
