#include "activities/season/SeasonActivityRewardConfig.h"

#include "activities/season/SeasonActivityDataManager.h"
#include "engine/scene/Fields.h"

void SeasonActivityRewardConfig::Describe(Fields& f) {
    ActivityRewardRow::Describe(f);
    f("index", &index), f("phase", &phase), f("score", &score), f("activityName", &activityName), f("avatars", &avatarId).To("avatar");
}

bool SeasonActivityRewardConfig::isAwardAvailable() const { return SeasonActivityDataManager::Instance().GetCurrentUserScore() >= score; }
