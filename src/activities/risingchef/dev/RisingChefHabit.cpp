#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register risingChef({.row = "NoviceAward", .gifts = "rising chef", .steps = 8});
