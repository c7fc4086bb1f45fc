#include "activities/seasonranking/SeasonRankingManager.h"
#include "engine/dev/Play.h"

static const PlayCommand coins("season coins", "N", "its ranking counts them, as after a won level", [](Play&, const PlayWords& words) {
    if (!SeasonRankingManager::Instance().AddScore(int(Play::Number(words[0])))) Play::Fail("no ranking runs");
});
