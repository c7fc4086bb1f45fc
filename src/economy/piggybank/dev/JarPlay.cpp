#include "economy/piggybank/PiggyBankManager.h"
#include "engine/dev/Play.h"

static const PlayCommand jar("jar", "DIAMONDS", "the piggy bank fills up to so many", [](Play&, const PlayWords& words) {
    auto& jar = PiggyBankManager::Instance();
    jar.IncreaseDiamond(int(Play::Number(words[0])) - jar.GetCurrentStorageDiamond());
    jar.UpdateView();
});
