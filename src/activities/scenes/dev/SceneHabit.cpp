#include "activities/scenes/popups/SceneEntryPopup.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"

// From an event's card into its scene, which offers the next level by itself.
static bool Enter(PlayerBot& player) {
    if (!player.WantsSceneLevel()) return false;
    return (YmUIDialogManager::GetDialog<SceneEntryPopup>() && player.Try("Bg/btn_play")) || player.Try("content/btnStart");
}

static const BotHabit::Register scenes({.move = Enter});
