#pragma once
#include "activities/scenes/popups/StepStrip.h"
#include "levelflow/widgets/LevelEntryPopup.h"
#include "levelflow/widgets/Ym_Com_LevelProp.h"

class SceneEvent;

// Before the next level of an event's own: its goal, how far the run has come, boosters, and Play. The kit's <scene-start>.
class SceneLevelPopup final : public LevelEntryPopup {
    DIALOG(SceneLevelPopup)
public:
    // None when the level has no tables or no row. One that is open takes the new level.
    static Task<Ref<SceneLevelPopup>> Show(SceneEvent& event, std::string fromlocation);
    Task<> OnUpdateUIGM(); // a developer has changed kitchen or level

    SceneLevelPopup() : LevelEntryPopup(Ym_ActFightDropEntryType::PopLevel) {}
    void OnStart() override;
    Task<> OnLoadRes(bool resume) override;
    void OnShow() override;

private:
    SceneEvent* m_Event = nullptr;
    bool m_Starting = false;
    Child<Ym_PopSprites> m_PopSprites{this, "Bg/LimitsGroup"};
    Child<YmUILangText> m_text{this, "Bg/title_bg/Text"};
    Child<StepStrip> m_ActPro{this, "Bg/ActPro", MayMiss};
    Child<Ym_Com_LevelProp> m_levelProp{this, "Bg/LimitsGroup"};
    Child<Node> m_btn_play{this, "Bg/BtnGroup/btn_play"}, m_ActLeftContainer{this, "Bg/ActLeft"};
    Tap m_OnPlay{this, "Bg/BtnGroup/btn_play", &SceneLevelPopup::OnBtn_Play};
    Tap m_OnClose{this, "Bg/btn_close", &SceneLevelPopup::OnCloseBtnClicked, {.quick = true}};

    Node& PlayButton() override { return *m_btn_play; }
    void OnUpdateUI();
    Task<> OnBtn_Play();
};
