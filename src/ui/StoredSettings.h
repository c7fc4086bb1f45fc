#pragma once
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <string>

class YmKVDataBase;

// What the interface keeps in the player's save, which registers itself as Service<StoredSettings>.
// Without it nothing is remembered, and everything is as for a new player.
class StoredSettings {
public:
    virtual ~StoredSettings() = default;
    virtual YmKVDataBase* GetDataBase() = 0;
    virtual std::string GetConfigValueStringP1_OnlySave(Enum_CD0_GConfig_k key) = 0;
    virtual void SetConfigValueStringP1(Enum_CD0_GConfig_k key, const std::string& text, bool saveToDB = true) = 0;
};
