#include "activities/season/scene/SeasonActivityMapScene.h"
#include "activities/season/SeasonActivityDataManager.h"
#include "engine/scene/Scene.h"
#include "guides/dev/player/BotHabit.h"
#include "guides/dev/player/PlayerBot.h"
#include "ui/dialogs/YmUIDialogManager.h"

// In the scene: the first sign if it is green, else the next level.
static bool Furnish(PlayerBot& player) {
    if (!Scene::Find<SeasonActivityMapScene>()) return false;
    auto& data = SeasonActivityDataManager::Instance();
    const auto fixes = DecorationManager::Instance().GetCurrentAvailableDecorations(data.Theme().name);
    if (!fixes.empty() && fixes[0]->costStar <= data.GetCurrentUserStar()) {
        if (YmUIDialogManager::IsAnyDialogShow()) return player.Try("Bg/btn_close");
        if (player.Try(fixes[0]->decorateType + "/fix_node")) return true;
    }
    return player.WantsSceneLevel() && player.Try("content/btn_play");
}

static const BotHabit::Register fair({.row = "Season_SavoraFair", .gifts = "Season_SavoraFair gift", .steps = 5});
static const BotHabit::Register bar({.row = "Season_BlueOcean", .gifts = "Season_BlueOcean gift", .steps = 5});
static const BotHabit::Register scene({.move = Furnish});
