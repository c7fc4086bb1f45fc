#include "activities/frame/FullPage.h"
#include "activities/treasurehunt/HuntRun.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/booking/Booking.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

// It spends every ticket, plays each run to its end, and pays the jokers that it can.
static bool Hunt(PlayerBot& player) {
    if (!FullPage::IsOpen()) {
        for (const HuntCard& card : HuntCards)
            if (TreasureHuntManager::Instance().GetTicketCount(card) > 0 && player.Tap(fmt::format("cards/{}", card.metal))) return true;
        return false;
    }
    for (const HuntTheme& theme : HuntTheme::All())
        if (auto run = HuntRun::Started(theme); run && run->WaitsAtJoker() && player.Sees("exit_tips*/Bg"))
            return player.Tap(Booking::CanPay({.diamonds = run->GetContinueCostDiamond()}) ? "btn_cost" : "btn_exit");
    return player.Tap("boxes/box*/btn") && (player.GotOn(), true);
}

static const BotHabit::Register magic(
    {.row = "TreasureHunt_Magician", .gifts = "prizes of TreasureHunt_Magician", .steps = 1, .more = true, .move = Hunt});
static const BotHabit::Register water(
    {.row = "TreasureHunt_Songkran", .gifts = "prizes of TreasureHunt_Songkran", .steps = 1, .more = true});
