#include "activities/dailygift/DailyBonusSave.h"
#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register gift({.row = "DailyBonus", .gifts = "daily gift", .steps = DailyBonusSave::Days, .more = true});
