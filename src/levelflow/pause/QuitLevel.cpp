#include "levelflow/pause/QuitLevel.h"

#include "economy/services/Adverts.h"
#include "level/control/Ym_FightManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"
#include "userdata/map/MapLevel.h"

static const TextId LevelName{9301001};

void QuitLevel() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    if (!controller.FightMono()) return;
    Adverts::Interstitial().Forget();
    controller.OnQuitFight(Ym_FightResultState::Pause);
}

void ShowLevelName(YmUILangText& text) {
    const LevelStart& start = Ym_FightManager::Instance().Current();
    auto* activities = Service<LevelActivities>::Get();
    auto own = activities ? activities->PauseTitle(start) : std::nullopt;
    text.OnSetLanCfgId(own ? own->text : LevelName);
    text.OnSetText(own ? own->number : start.mapLevel ? start.mapLevel->level : start.id.level, start.id.star);
}
