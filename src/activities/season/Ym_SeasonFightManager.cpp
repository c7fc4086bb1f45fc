#include "activities/season/Ym_SeasonFightManager.h"

#include "activities/season/SeasonActivityDataManager.h"
#include "config/game/CD0_GConfig.h"
#include "config/kitchen/Ym_FightConfig.h"
#include "engine/core/Random.h"

static bool Listed(int kitchen) { return CD0_GConfig_Helper::Instance().IsSessonEnable(kitchen); }

int Ym_SeasonFightManager::FightKitchen() const {
    constexpr int LastToBorrow = 10;
    if (FightKitchenDebug) return FightKitchenDebug;
    int kitchen = Season().Theme().kitchen;
    while (!Listed(kitchen))
        if (++kitchen > LastToBorrow) return 1;
    return kitchen;
}

void Ym_SeasonFightManager::SetUserKitchen(int kitchen) { FightKitchenDebug = Listed(kitchen) ? kitchen : FightKitchen(); }

const CF2_1* Ym_SeasonFightManager::GetLevelConfig(Ym_FightConfig& tables) {
    const CF2_1* normal = Season().IsEndlessMode() ? nullptr : tables.GetLevelConfigByLevelStar(Season().GetUserFightLevel(), 1);
    return normal ? normal : RandomLevelConfig(tables);
}

const CF2_1* Ym_SeasonFightManager::RandomLevelConfig(Ym_FightConfig& tables) {
    const int normalLevels = Season().GetTotalNormalLevel();
    std::vector<const CF2_1*> endless;
    for (const CF2_1& row : tables.m_CF2_1_Level->data)
        if (row.id > normalLevels) endless.push_back(&row);
    return endless.empty() ? nullptr : endless[Random::Shared().Range(0, int(endless.size()))];
}
