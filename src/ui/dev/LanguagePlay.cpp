#include "engine/dev/Play.h"
#include "ui/words/YmLanguageManager.h"

static const PlayCommand language("language", "CODE", "the player chooses it: en, ger, jp ...", [](Play& play, const PlayWords& words) {
    Task<> change = YmLanguageManager::Instance().SetLanguage(words[0]);
    play.WaitFor([&] { return change.Done(); }, 1);
});
