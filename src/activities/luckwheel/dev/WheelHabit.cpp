#include "activities/luckwheel/LuckWheelDataManager.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static constexpr const char* SpinButton = "LuckyWheel(Clone)/Bg/btn_cost";

static bool SpinIt(PlayerBot& player) {
    return player.Sees(SpinButton) &&
           (LuckWheelDataManager::Instance().IsFreeChanceAvailable() ? player.Try(SpinButton) : player.Buy(SpinButton));
}

static const BotHabit::Register wheel({.row = "LuckyWheel", .gifts = "lucky wheel", .steps = 1, .more = true, .move = SpinIt});
