#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static bool PayTheWay(PlayerBot& player) { return player.Spends() && player.Sees("EndlessParty(Clone)") && player.Try("btn_price"); }

// Two more steps are bought.
static const BotHabit::Register trail({.row = "EndlessParty", .gifts = "gift trail", .steps = 8, .paid = true, .move = PayTheWay});
