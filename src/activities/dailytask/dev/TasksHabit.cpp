#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register doesTasks({.row = "DailyTask", .gifts = "week's box", .steps = 7});
