#pragma once
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

// Upgrades of the kitchens' devices and foods, "ud_fight.ndb".
class GUserFightData final : public SaveStore, public YmSingleton<GUserFightData> {
public:
    GUserFightData() : SaveStore("ud_fight.ndb") {}

    int GetUpgradeStar(int world, int kitchen, int upgrade) { return Get(Kind::Star, world, kitchen, upgrade); }
    void SetUpgradeStar(int world, int kitchen, int upgrade, int star) { Set(Kind::Star, world, kitchen, upgrade, star); }
    bool HasAnyUpgrade();
    void ClearAllUpgradeStar(int world, int kitchen);

    int GetUpgradeTargetStar(int world, int kitchen, int target) { return Get(Kind::Target, world, kitchen, target); }
    void SetUpgradeTargetStar(int world, int kitchen, int target, int star, bool effect);

    // An upgrade whose effect is still to be shown.
    bool IfUpgradeEffect(int world, int kitchen, int device) { return Get(Kind::Effect, world, kitchen, device) != 0; }
    void SetUpgradeEffect(int world, int kitchen, int device) { Set(Kind::Effect, world, kitchen, device, 1); }
    void ClearUpgradeEffect(int world, int kitchen, int device);

    bool GetKitchenUpgradeAll(int world, int kitchen) { return Get(Kind::All, world, kitchen, 0) != 0; }
    void SetKitchenUpgradeAll(int world, int kitchen, bool all) { Set(Kind::All, world, kitchen, 0, all); }

    static std::unique_ptr<GUserFightData> ReadFromMemory(std::string image) { return FromMemory<GUserFightData>(std::move(image)); }
    static bool WriteFileFromMemory(std::string_view image) { return Instance().ReplaceFile(image); }

private:
    enum class Kind { Star, Target, Effect, All };
    using Id = std::tuple<Kind, int, int, int>;
    std::map<Id, int> m_Cache;

    static std::string KeyOf(const Id& id);
    int Get(Kind kind, int world, int kitchen, int what);
    void Set(Kind kind, int world, int kitchen, int what, int value);
    void Opened(YmKVDataBase& db) override;
    void Forget() override { m_Cache.clear(); }
};
