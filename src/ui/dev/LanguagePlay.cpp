#include "engine/dev/Play.h"
#include "engine/draw/Screen.h"
#include "ui/words/YmLanguageManager.h"

static void Speak(Play& play, const std::string& code) {
    Task<> change = YmLanguageManager::Instance().SetLanguage(code);
    play.WaitFor([&] { return change.Done(); }, 1);
}

static const PlayCommand language("language", "CODE", "the player chooses it: en, ger, jp ...",
                                  [](Play& play, const PlayWords& words) { Speak(play, words[0]); });

static const PlayCommand album("album", "NAME", "six pictures, from NAME-ger-1024.png to NAME-en-1440.png",
                               [](Play& play, const PlayWords& words) {
                                   for (const char* code : {"ger", "jp", "en"}) {
                                       Speak(play, code);
                                       for (glm::ivec2 size : {glm::ivec2(1024, 768), {1440, 720}}) {
                                           Screen::SetSize(size);
                                           play.Wait(0.3f);
                                           if (!Play::Shoot(fmt::format("{}-{}-{}.png", words[0], code, size.x)))
                                               Play::Fail("it can't be written");
                                       }
                                   }
                               });
