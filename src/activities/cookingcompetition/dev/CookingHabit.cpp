#include "activities/cookingcompetition/CookingCompetitionManager.h"
#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register cooking({.row = "CookingCompetition",
                                         .gifts = "RankingRewardObtainPrefix_3001",
                                         .steps = 5,
                                         .prize = "CookingCompetition place",
                                         .prizeShare = 0.5f,
                                         .points = [] { return CookingCompetitionManager::Instance().GetUserScore(); }});
