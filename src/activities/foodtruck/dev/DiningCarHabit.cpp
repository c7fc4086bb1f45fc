#include "guides/dev/player/BotHabit.h"

static const BotHabit::Register car({.row = "DiningCar", .gifts = "DiningCar gift", .steps = 1, .luck = true});
