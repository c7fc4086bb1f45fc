#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register freshStart({.row = "DailyPass", .gifts = "fresh start", .steps = 3});
