#include "activities/luckwheel/LuckWheelDataManager.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static constexpr const char* Spin = "LuckyWheel(Clone)/Bg/btn_cost";

static bool SpinIt(PlayerBot& player) {
    return player.Sees(Spin) && (LuckWheelDataManager::Instance().IsFreeChanceAvailable() ? player.Try(Spin) : player.Buy(Spin));
}

static const BotHabit::Register wheel({.row = "LuckyWheel", .gifts = "lucky wheel", .steps = 1, .more = true, .move = SpinIt});
