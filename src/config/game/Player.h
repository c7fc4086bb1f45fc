#pragma once
#include "engine/frame/DateTime.h"
#include "foundation/tables/Enum_CD0_GConfig.h"

#include <string_view>
#include <utility>

class YmKVDataBase;
struct ShopDataConfig;

// What rows of tables ask about the player. A higher room answers by registering itself as Service<PlayerSave> and so on.
// Without an answer the player owns, reached and bought nothing.

class PlayerSave {
public:
    virtual ~PlayerSave() = default;
    virtual YmKVDataBase* GetDataBase() = 0; // the main save
    virtual int GetConfigValueIntP2(Enum_CD0_GConfig_k key, int sub, int fallback) = 0;
    virtual int GetUpgradeStar(int world, int kitchen, int upgrade) = 0;
    virtual bool GetKitchenUpgradeAll(int world, int kitchen) = 0;
};

class PlayerClock {
public:
    virtual ~PlayerClock() = default;
    virtual DateTime GetCurrentDateTime(bool network) = 0; // local time
};

class PlayerMap {
public:
    virtual ~PlayerMap() = default;
    virtual std::pair<int, int> GetLatestGlobalLevel() = 0; // number of the level across all worlds, and its stars
};

class PlayerShop {
public:
    virtual ~PlayerShop() = default;
    virtual ShopDataConfig* GetProductByProductID(std::string_view id) = 0;
    virtual bool IsPurchased(const ShopDataConfig& product) = 0;
};

class PlayerDailyTasks {
public:
    virtual ~PlayerDailyTasks() = default;
    virtual YmKVDataBase* GetDataBase() = 0;
    virtual int GetCurrentUserScore() const = 0; // the week's
};

class PlayerEndlessParty {
public:
    virtual ~PlayerEndlessParty() = default;
    virtual int GetCurrentUserLevel() const = 0; // steps claimed in this run
};
