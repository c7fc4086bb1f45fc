#include "economy/booking/Reward.h"
#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register cake({.row = "WinStreakCake", .gifts = "WinStreakAwardObtainPrefix_", .steps = 6});
static const BotHabit::Register music({.row = "WinStreakMusicFestival", .gifts = "WinStreakAwardObtainPrefix_", .steps = 4});
static const BotHabit::Register scoops({.row = "WinStreakIceCream", .gifts = "win streak", .best = [](const Receipt& gift) {
                                            return gift.given.items.size() == 3;
                                        }});
