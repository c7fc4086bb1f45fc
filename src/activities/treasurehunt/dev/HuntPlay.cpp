#include "activities/treasurehunt/page/TreasureHuntMainPage.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "config/game/TableRows.h"
#include "engine/dev/Play.h"
#include "engine/scene/Scene.h"
#include "foundation/core/YmStringExtensions.h"

namespace {

const PlayCommand jokers("hunt jokers", "ROUNDS", "the next run of a hunt has its jokers in these rounds: 3,5",
                         [](Play&, const PlayWords& words) { TreasureHuntManager::Instance().m_NextJokers = SplitToIntList(words[0]); });

const PlayCommand prizes("hunt prizes", "", "until the game ends, each round pays its first row", [](Play&, const PlayWords&) {
    std::set<std::pair<int, int>> rounds;
    for (auto& row : TableRows<TreasureHuntRewardConfig>("TreasureHuntRewardConfig"))
        row.probability = rounds.emplace(row.card_id, row.index).second;
});

const PlayCommand pick("hunt pick", "BOX…", "taps these boxes in turn, each when the page waits for it",
                       [](Play& play, const PlayWords& words) {
                           for (const std::string& box : words) {
                               auto waits = [&] {
                                   auto* page = Scene::Find<TreasureHuntMainPage>();
                                   const Node* button = page ? page->GetNode()->Find(fmt::format("Bg/boxes/box{}/btn", box)) : nullptr;
                                   return button && button->ActiveSelf() && page->WaitsForPick();
                               };
                               if (!play.WaitFor(waits, 10)) Play::Fail("the hunt doesn't wait for box " + box);
                               play.Touch(fmt::format("box{}/btn", box));
                           }
                       });

} // namespace
