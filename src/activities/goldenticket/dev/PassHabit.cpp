#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register pass({.row = "GoldenTicket", .gifts = "pass "});
