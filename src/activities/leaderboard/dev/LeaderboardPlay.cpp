/*
 * Adds play commands that start a competition's local board and check the player's place and score
 * in it. Both checks share ExpectWithin, which is handed the getter to ask.
 */
#include "activities/leaderboard/CompetitionManager.h"
#include "engine/dev/Play.h"
#include "userdata/player/MainSave.h"

namespace {

// "12", or "4-10" where the rivals' luck decides.
void ExpectWithin(const PlayWords& words, int (CompetitionManager::*ask)() const) {
    CompetitionManager* manager = CompetitionManager::Of(words[0]);
    // A competition that isn't there counts as 0, so a wanted "0" passes in that case too.
    const int found = manager ? (manager->*ask)() : 0;
    const std::string& wanted = words[1];
    const size_t dash = wanted.find('-');
    // Both ends are allowed: "4-10" accepts 4 and 10, and "12" only 12. The first dash splits the
    // text, so negative numbers can't be asked for.
    const double least = Play::Number(wanted.substr(0, dash)), most = dash == wanted.npos ? least : Play::Number(wanted.substr(dash + 1));
    if (found < least || found > most) Play::Fail(fmt::format("it is {}", found));
}

const PlayCommand joined("joined", "ROW", "the player has started that competition and read its rules", [](Play&, const PlayWords& words) {
    CompetitionManager* manager = CompetitionManager::Of(words[0]);
    if (!manager) Play::Fail("no such competition runs");
    manager->StartLocalRank();
    MainSave().WriteBool(manager->GuideKey(), false);
});
const PlayCommand place("expect place", "ROW N|N-M", "the player's, in that competition; 0 without a board",
                        [](Play&, const PlayWords& words) { ExpectWithin(words, &CompetitionManager::GetCurrentUserRanking); });
const PlayCommand points("expect points", "ROW N|N-M", "the player's score in that competition",
                         [](Play&, const PlayWords& words) { ExpectWithin(words, &CompetitionManager::GetUserScore); });

} // namespace
