#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register party({.row = "EndlessChallenge",
                                       .gifts = "EndlessChallenge gift",
                                       .steps = 3,
                                       .taps = {"SceneEndless*/UI/content/pannel/bar/reward/gift_*/icon"}});
