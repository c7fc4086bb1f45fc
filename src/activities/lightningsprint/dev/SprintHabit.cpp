#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register sprint(
    {.row = "LightningSprint", .gifts = "LightningSprint place 1", .steps = 1, .prize = "LightningSprint place"});
