#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register yacht({.row = "YachtActivity", .gifts = "YachtActivity gift", .steps = 4});
