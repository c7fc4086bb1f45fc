#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"
#include "activities/drinkmixer/pages/DrinkMixerTransDialog.h"
#include "engine/dev/Play.h"

static const PlayCommand mix("mix", "right|wrong", "taps a whole round of the Drink Mixer", [](Play& play, const PlayWords& words) {
    auto idle = [] {
        auto* page = YmUIDialogManager::GetDialog<DrinkMixerMainPage>();
        return page && page->IsIdle();
    };
    if (!play.WaitFor(idle, 10)) Play::Fail("the Drink Mixer doesn't wait for a bottle");
    auto& mixer = DrinkMixerManager::Instance();
    std::vector<int> open = mixer.GetCurrentColorTarget();
    std::erase_if(open, [round = mixer.GetLatestRoundRecord()](int color) { return round.Holds(color); });
    if (words[0] == "wrong" && !open.empty()) std::ranges::rotate(open, open.begin() + 1);
    for (int color : open) play.Touch(fmt::format("table/{}/btn", color));
});

static const PlayPlace leftovers([](Play&, const PlayWords& words) { // the end, without its fifteen drinks
    if (words[0] == "mixer-end") DrinkMixerTransDialog::Show(7).Forget();
    return words[0] == "mixer-end";
});
