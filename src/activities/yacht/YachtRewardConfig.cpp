#include "activities/yacht/YachtRewardConfig.h"

#include "activities/yacht/YachtDataManager.h"
#include "engine/scene/Fields.h"

void YachtRewardConfig::Describe(Fields& f) { ActivityRewardRow::Describe(f), f("lv", &lv); }
bool YachtRewardConfig::isAwardAvailable() const { return lv < YachtDataManager::Instance().GetCurrentUserLevel(); }
