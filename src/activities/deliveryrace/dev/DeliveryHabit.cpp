#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register delivery({.row = "MiniLeaderBoard", .gifts = "delivery stage", .steps = 3, .more = true});
