#pragma once
#include "activities/scenes/popups/StepStrip.h"
#include "levelflow/results/Ym_Popup_Win_Award.h"
#include "levelflow/results/Ym_WinPiggy.h"
#include "ui/dialogs/BareDialog.h"

class SceneEvent;

// Shows a win in an event's own level: the jar, what other events have counted, and the run's next step. The kit's <scene-win>.
class SceneWinPopup final : public BareDialog {
    DIALOG(SceneWinPopup)
public:
    static Task<Ref<SceneWinPopup>> Show(SceneEvent& event, std::vector<LevelAward> awards);

    void OnConfig() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;
    void OnShowed() override;
    bool OnEscapePressed() override { return true; }

private:
    SceneEvent* m_Event = nullptr;
    std::vector<LevelAward> m_Awards;
    Ym_Popup_Win_Award::Cells m_AwardItems;
    bool m_loaded = false, m_BtnContinueDoing = false;

    Child<Animator> m_ElementAnimator{this, "Bg/ele"};
    Child<StepStrip> m_ActPro{this, "Bg/ele/ActPro", MayMiss};
    Child<Node> m_AwardPrafab{this, "Bg/content/prefab_coin", MayMiss};
    Child<Node> m_ButtonGroup{this, "Bg/btn_group"}, m_ActFightDropContainer{this, "activities"};
    Child<Ym_WinPiggy> m_win_pig{this, "Bg/win_pig"};
    Tap m_OnContinue{this, "Bg/btn_group/btn_continue", &SceneWinPopup::OnBtn_Continue};

    Task<> OnPlayAnimation();
    Task<> OnBtn_Continue();
    Task<> OnPlayAwardAnimation(); // the cells leave
};
