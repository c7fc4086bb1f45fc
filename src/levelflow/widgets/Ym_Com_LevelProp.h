#pragma once
#include "config/kitchen/CF2_1.h"
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "level/display/Popup_LevelTips.h"

class Ym_PopSprites;

// The goal of a level: how long it lasts, what it asks for, and what it forbids. A tap on one of them explains it.
class Ym_Com_LevelProp final : public Component, public Bound {
    COMPONENT(Ym_Com_LevelProp)
public:
    void Init(Popup_LevelTips& tips);
    void OnUpdateUI(const CF2_1& row, Picture* coin, const Ym_PopSprites& sprites);

    // The texts that explain them; 0: there is none.
    static int TipOf(Enum_CF2_1_m mode);
    static int TipOf(Enum_CF2_1_t target);
    static int TipOf(Enum_CF2_1_lc condition);

private:
    const CF2_1* m_LevelConfig = nullptr;
    Ref<Popup_LevelTips> m_TipsAni;
    Child<Image> m_ModeIcon{this, "mode/icon"}, m_TargetIcon{this, "target/icon"}, m_LimitIcon{this, "limit/icon"};
    Child<Text> m_ModeText{this, "mode/text"}, m_TargetText{this, "target/text"};
    Child<Node> m_LimitObject{this, "limit"};
    Child<YmUILangText> m_LimitText{this, "limit/text"};
    Tap m_OnMode{this, "mode", &Ym_Com_LevelProp::OnBtn_IconMode};
    Tap m_OnTarget{this, "target", &Ym_Com_LevelProp::OnBtn_IconTarget};
    Tap m_OnCondition{this, "limit", &Ym_Com_LevelProp::OnBtn_IconCondition};

    void OnBtn_IconMode() { Explain(*m_ModeIcon, TipOf(m_LevelConfig->m_enum)); }
    void OnBtn_IconTarget() { Explain(*m_TargetIcon, TipOf(m_LevelConfig->t_enum)); }
    void OnBtn_IconCondition() { Explain(*m_LimitIcon, TipOf(m_LevelConfig->lc_enum_Real)); }
    void Explain(const Image& icon, int text);
};

// The same after a loss: how much was reached, and a cross over what was forbidden if that ended it.
class Ym_Com_LevelProp_Lose final : public Component, public Bound {
    COMPONENT(Ym_Com_LevelProp_Lose)
public:
    void OnUpdateUI(const CF2_1& row, Picture* coin);

private:
    Child<Image> m_TargetIcon{this, "target/icon"}, m_LimitIcon{this, "limit/icon"};
    Child<Text> m_TargetText{this, "target/text"};
    Child<Node> m_LimitObject{this, "limit"}, m_x{this, "limit/x"};
};
