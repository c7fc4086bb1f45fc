#pragma once
#include "config/game/CD0_GEnum.h"
#include "foundation/core/YmSingleton.h"
#include "userdata/saves/SaveStore.h"

// Named flags and finished-level marks, "uflag.ndb".
class GUserFlagSata final : public SaveStore, public YmSingleton<GUserFlagSata> {
public:
    GUserFlagSata() : SaveStore("uflag.ndb") {}

    int GetFlag(Enum_CD0_GEnum_flags flag, int flagDefault = 0) {
        auto [entry, isNew] = m_CachedFlags.try_emplace(flag);
        if (isNew) entry->second = GetDataBase()->ReadInt(NameOf(flag), flagDefault);
        return entry->second;
    }
    void SetFlag(Enum_CD0_GEnum_flags flag, int value) {
        m_CachedFlags[flag] = value;
        GetDataBase()->WriteInt(NameOf(flag), value);
    }
    void ClearFlag(Enum_CD0_GEnum_flags flag) { SetFlag(flag, 0); }
    bool IsLevelFinished(int world, int kitchen, int level, int star) {
        return GetDataBase()->ReadBool(fmt::format("finished_{}_{}_{}_{}", world, kitchen, level, star));
    }

private:
    std::map<Enum_CD0_GEnum_flags, int> m_CachedFlags;
    void Forget() override { m_CachedFlags.clear(); }
};
