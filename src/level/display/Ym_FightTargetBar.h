#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

class Ym_FightDataManager;
class Ym_FightTopTargetBar;

// The banner that says what the day asks for. It goes by itself or by a tap; its icons fly into the bar above, and with the
// last one the level begins.
class Ym_FightTargetBar final : public Component, public Bound {
    COMPONENT(Ym_FightTargetBar)
public:
    Task<> Init(Ym_FightDataManager& level, Ym_FightTopTargetBar& topBar);
    void StartWithOutAnimation(); // the first levels just begin

    // Told by the banner's clips.
    void OnEnableCloseButtonEvent() { m_EnableBtn = true; }
    void OnAnimationInCompleted() { Out(); }
    void OnAnimationOutCompleted();
    void Describe(Fields& f) override;
    void Start() override;

private:
    bool m_EnableBtn = false, m_AniOut = false;
    Ym_FightDataManager* m_Level = nullptr;
    Ref<Ym_FightTopTargetBar> m_TopBar;

    Child<Animator> m_Animator{this, ""};
    Child<Image> m_ModeIcon{this, "main/content_bg/LimitsGroup/mode/icon"}, m_TargetIcon{this, "main/content_bg/LimitsGroup/target/icon"};
    Child<Image> m_ConditionIcon{this, "main/content_bg/LimitsGroup/condition/icon"}, m_Avatar{this, "main/Target_bg/Avatar"};
    Child<Text> m_ModetText{this, "main/content_bg/LimitsGroup/mode/text"}, m_TargetText{this, "main/content_bg/LimitsGroup/target/text"};
    Child<Node> m_ConditionObject{this, "main/content_bg/LimitsGroup/condition"};
    Tap m_OnBtnBG{this, "BtnBG", &Ym_FightTargetBar::Out, {.scale = false}};

    void Out();
};
