#include "activities/chefspass/GoldenTicketManager.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static const BotHabit::Register pass({.row = "GoldenTicket",
                                      .gifts = "pass ",
                                      .steps = GoldenTicketRewardConfig::LastTier + 1,
                                      .more = true,
                                      .points = [] { return GoldenTicketManager::Instance().GetCurrentUserScore(); },
                                      .pointsADay = 60,
                                      .move = [](PlayerBot& player) { return player.Buy("ticket_frame/btn_activate"); }});
