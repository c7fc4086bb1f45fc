#include "activities/luckwheel/LuckWheelDataManager.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

static constexpr const char* SpinButton = "LuckyWheel(Clone)/Bg/btn_cost";

// For diamonds only a spender does.
static bool SpinIt(PlayerBot& player) {
    if (!player.Sees(SpinButton)) return false;
    const Price price = LuckWheelDataManager::Instance().GetWheelCost();
    return price.diamonds ? player.Buy(SpinButton) : PlayerBot::Spares(price.coins) && player.Try(SpinButton);
}

static const BotHabit::Register wheel({.row = "LuckyWheel", .gifts = "lucky wheel", .steps = 1, .more = true, .move = SpinIt});
