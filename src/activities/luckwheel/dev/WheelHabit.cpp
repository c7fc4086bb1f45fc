#include "activities/luckwheel/LuckWheelDataManager.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static bool SpinForFree(PlayerBot& player) {
    return player.Sees("Bg/btn_q") && LuckWheelDataManager::Instance().IsFreeChanceAvailable() && player.Try("Bg/btn_cost");
}

static const BotHabit::Register wheel({.row = "LuckyWheel", .gifts = "lucky wheel", .move = SpinForFree});
