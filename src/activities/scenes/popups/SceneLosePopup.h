#pragma once
#include "activities/scenes/popups/StepStrip.h"
#include "levelflow/results/Ym_Popup_Lose.h"

class SceneEvent;

// After a loss in an event's own level: the run walks back, or there is another try. The kit's <scene-lose>.
class SceneLosePopup final : public Ym_Popup_Lose {
    DIALOG(SceneLosePopup)
public:
    static Task<Ref<SceneLosePopup>> Show(SceneEvent& event);

    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;

private:
    SceneEvent* m_Event = nullptr;
    Child<StepStrip> m_ActPro{this, "Bg/ActPro", MayMiss};
    Tap m_OnReturn{this, "Bg/BtnGroup/btn_return", &SceneLosePopup::OnBtn_Close, {.quick = true}};

    bool Teaches() const override;
};
