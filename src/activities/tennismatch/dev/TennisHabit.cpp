#include "activities/tennismatch/TennisMatchManager.h"
#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register tennis({.row = "TennisMatch",
                                        .gifts = "RankingRewardObtainPrefix_6001",
                                        .steps = 5,
                                        .prize = "TennisMatch place",
                                        .prizeShare = 0.5f,
                                        .points = [] { return TennisMatchManager::Instance().GetUserScore(); }});
