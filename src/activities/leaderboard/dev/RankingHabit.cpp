#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register boxes({.taps = {"gift_*/get"}});
