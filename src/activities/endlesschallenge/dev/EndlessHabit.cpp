#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register party(
    {.row = "EndlessChallenge", .gifts = "EndlessChallenge gift", .steps = 3, .taps = {"gift_1/icon", "gift_2/icon", "gift_3/icon"}});
