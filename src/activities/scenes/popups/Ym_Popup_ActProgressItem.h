#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

enum class Ym_Popup_ActProgressItemEnum { Gray, Green, Yellow }; // ahead, passed, being played

// One numbered step of a StepStrip.
class Ym_Popup_ActProgressItem final : public Component, public Bound {
    COMPONENT(Ym_Popup_ActProgressItem)
public:
    using Look = Ym_Popup_ActProgressItemEnum;
    Look m_ItemEnum = Look::Gray;

    void OnUpdateUI(int lv, int shipLv) { // its own number, and the one being played
        Bind(*GetNode());
        m_Text->SetText(std::to_string(lv));
        Show(lv < shipLv ? Look::Green : lv == shipLv ? Look::Yellow : Look::Gray);
    }

    void PlayAniTo(Look look) {
        if (Running()) m_Animator->Play("yacht_itemscale");
        Show(look);
    }

private:
    Child<Animator> m_Animator{this, ""};
    Child<Text> m_Text{this, "Text"};
    Child<Node> m_IconY{this, "yellow"}, m_IconGray{this, "gray"}, m_IconGreen{this, "green"};

    void Show(Look look) {
        m_ItemEnum = look;
        m_IconGray->SetActive(look == Look::Gray);
        m_IconGreen->SetActive(look == Look::Green);
        m_IconY->SetActive(look == Look::Yellow);
    }
};
