#include "activities/treasurehunt/HuntTheme.h"

#include "activities/treasurehunt/HuntSounds.h"
#include "ui/words/TextId.h"

namespace {

const TextId Balloon{9305203}, Rabbit{9305225};

const HuntTheme themes[] = {
    {.name = "TreasureHunt_Magician",
     .resets = HuntTheme::Resets::AtItsStart,
     .jokerWords = Rabbit,
     .jokerAlwaysJumps = true,
     .prizePause = 0.5f,
     .jokerPause = 0,
     .prizeSound = {},
     .jokerSound = "long_press.mp3"},
    {.name = "TreasureHunt_Songkran",
     .resets = HuntTheme::Resets::AtItsEnd,
     .jokerWords = Balloon,
     .jokerAlwaysJumps = false,
     .prizePause = 1,
     .jokerPause = 1,
     .prizeSound = HuntSounds::Prize,
     .jokerSound = {}},
};

} // namespace

std::string HuntTheme::Key(std::string_view file) const {
    return fmt::format("Assets/Kitchen/Act_TreasureHunt/Prefab/{}/{}.prefab", name, file);
}

std::span<const HuntTheme> HuntTheme::All() { return themes; }

const HuntTheme* HuntTheme::Of(std::string_view rowName) {
    if (rowName.ends_with("Pack")) rowName.remove_suffix(4);
    auto theme = std::ranges::find(themes, rowName, &HuntTheme::name);
    return theme == std::end(themes) ? nullptr : theme;
}
