#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register tasks({.row = "DailyTask", .gifts = "week's box", .steps = 7});
