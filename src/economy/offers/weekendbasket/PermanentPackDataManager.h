#pragma once
#include "economy/offers/weekendbasket/PermanentPackConfig.h"
#include "foundation/core/YmSingleton.h"

// The packs of the Weekend Basket, by id.
class PermanentPackDataManager : public YmSingleton<PermanentPackDataManager> {
public:
    using Rows = std::vector<const PermanentPackConfig*>;

    const Rows& GetPackDatas(); // none until the game's tables are loaded
    Rows GetAvailableConfigs();
    const PermanentPackConfig* GetPermanentPackConfig(std::string_view productID);
    std::string GetFloateResourceName(); // empty when none is on offer

private:
    Rows PermanentPackConfigs;
};
