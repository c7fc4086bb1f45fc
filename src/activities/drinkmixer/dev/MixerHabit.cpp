#include "activities/drinkmixer/DrinkMixerManager.h"
#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

// The first order of the bottles that contradicts none of the rounds on the board.
static std::vector<int> Guess(const std::vector<MixerRound>& rounds) {
    std::vector<int> order = DrinkMixerManager::Instance().GetCurrentColorTarget();
    std::ranges::sort(order); // it knows only which bottles there are
    auto fits = [&](const MixerRound& round) {
        for (std::size_t i = 0; i < order.size(); ++i)
            if (int entry = round.entries[i]; entry != MixerRound::Empty)
                if ((MixerRound::ColorOf(entry) == order[i]) == (MixerRound::MarkOf(entry) == MixerRound::Wrong)) return false;
        return true;
    };
    while (!std::ranges::all_of(rounds, fits) && std::ranges::next_permutation(order).found) {}
    return order;
}

static bool Mix(PlayerBot& player) {
    auto* page = YmUIDialogManager::GetDialog<DrinkMixerMainPage>();
    auto& mixer = DrinkMixerManager::Instance();
    if (!page || !page->IsIdle() || mixer.GetCurrentUserScore() == 0) return false;
    const std::vector<MixerRound> rounds = mixer.GetUserRoundRecord();
    for (int color : Guess(rounds))
        if (!rounds.back().Holds(color)) return player.Tap(fmt::format("table/{}/btn", color)) && (player.GotOn(), true);
    return false;
}

static const BotHabit::Register mixer({.row = "DrinkMixer", .gifts = "drink mixer", .steps = 17, .move = Mix});
