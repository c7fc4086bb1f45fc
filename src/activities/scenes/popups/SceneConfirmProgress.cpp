#include "activities/scenes/popups/StepStrip.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "level/control/Ym_FightManager.h"

namespace {

// Beside a StepStrip in a warning or an offer: it shows the run that giving up would cost.
class SceneConfirmProgress final : public Component {
    COMPONENT(SceneConfirmProgress)
public:
    bool m_WalksBack = false; // to its first step, again and again

    void Describe(Fields& f) override { f("walksBack", &m_WalksBack); }

    void Start() override {
        StepStrip& strip = *GetNode()->Get<StepStrip>();
        const int level = Ym_FightManager::Instance().Current().id.level;
        strip.OnUpdateUI(level, Ym_Popup_ActProgressEnum::Level);
        if (m_WalksBack) strip.PlayAniDecrease(level, strip.GetStartLv(level), true);
    }
};

} // namespace
