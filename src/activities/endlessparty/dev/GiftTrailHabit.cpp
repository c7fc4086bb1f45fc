#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register trail({.row = "EndlessParty", .gifts = "gift trail"});
