#include "activities/chefspass/GoldenTicketManager.h"
#include "engine/dev/Play.h"

static const PlayCommand cards("pass cards", "", "all that are ready are booked, not shown", [](Play&, const PlayWords&) {
    auto& pass = GoldenTicketManager::Instance();
    for (auto* card : pass.GetAllUnObtainedAwards()) pass.Claim(*card);
});

static const PlayCommand boxes("pass boxes", "COUNT", "taps so many open on the pass's page", [](Play& play, const PlayWords& words) {
    for (int left = int(Play::Number(words[0])); left > 0; --left)
        for (std::string_view button : {"prize/btn_get", "ym_reward_view(Clone)/btn"}) {
            if (!play.WaitFor([&] { return play.Find(button); }, 10)) Play::Fail(fmt::format("there is no {}", button));
            play.Wait(0.3f);
            play.Touch(button);
        }
});
