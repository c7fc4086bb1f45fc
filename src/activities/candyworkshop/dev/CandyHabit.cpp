#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register candy({.row = "CDF", .gifts = "CDFAwardObtainPrefix_", .steps = 10});
