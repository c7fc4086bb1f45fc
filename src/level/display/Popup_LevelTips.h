#pragma once
#include "engine/motion/Animator.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// A popup explains one of its icons: a bubble over it, for some seconds or until somebody touches the popup.
class Popup_LevelTips final : public Component, public Bound {
    COMPONENT(Popup_LevelTips)
public:
    bool m_DestoryOnHide = false;

    void Describe(Fields& f) override;
    void Show(const Node& target, int lanId, std::vector<FormatArgument> args = {}); // an open one moves there
    void Hide();
    void Update() override;

private:
    static constexpr float ShowSeconds = 5;
    float m_ShowTick = 0;
    Child<YmUILangText> m_Text{this, "tip/bubble/Text"};
    Child<Animator> m_Animator{this, ""};
};
