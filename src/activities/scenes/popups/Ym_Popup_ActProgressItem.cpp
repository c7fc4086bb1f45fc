#include "activities/scenes/popups/Ym_Popup_ActProgressItem.h"

void Ym_Popup_ActProgressItem::OnUpdateUI(int lv, int shipLv) {
    Bind(*GetNode());
    m_Text->SetText(std::to_string(lv));
    Show(lv < shipLv ? Look::Green : lv == shipLv ? Look::Yellow : Look::Gray);
}

void Ym_Popup_ActProgressItem::PlayAniTo(Look look) {
    if (Running()) m_Animator->Play("yacht_itemscale");
    Show(look);
}

void Ym_Popup_ActProgressItem::Show(Look look) {
    m_ItemEnum = look;
    m_IconGray->SetActive(look == Look::Gray);
    m_IconGreen->SetActive(look == Look::Green);
    m_IconY->SetActive(look == Look::Yellow);
}
