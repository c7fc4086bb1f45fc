#include "activities/scenes/popups/SceneConfirmProgress.h"

#include "activities/scenes/popups/StepStrip.h"
#include "engine/scene/Fields.h"
#include "level/control/Ym_FightManager.h"

void SceneConfirmProgress::Describe(Fields& f) { f("walksBack", &m_WalksBack); }

void SceneConfirmProgress::Start() {
    StepStrip& strip = *GetNode()->Get<StepStrip>();
    const int level = Ym_FightManager::Instance().Current().id.level;
    strip.OnUpdateUI(level, Ym_Popup_ActProgressEnum::Level);
    if (m_WalksBack) strip.PlayAniDecrease(level, strip.GetStartLv(level), true);
}
