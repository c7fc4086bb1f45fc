#include "activities/frame/level/Ym_Popup_LeftIcon.h"

#include "activities/frame/level/Collecting.h"
#include "economy/icons/FloatItem.h"
#include "platform/clock/YmTimeSystem.h"

void Ym_Popup_LeftIcon::Init(YmUIDialog& dialog, PopupDataConfig& act, const LevelStart&) {
    m_Dialog = &dialog;
    popupData = &act;
    Bind(*GetNode());
    m_ShowDouble = act.p1 == 1;
}

void Ym_Popup_LeftIcon::SetScore(int score) {
    m_Text->GetNode()->Parent()->SetActive(true);
    m_Text->SetText(std::to_string(score));
}

void Ym_Popup_LeftIcon::Update() {
    if (!m_ShowDouble) return;
    std::int64_t left = DoublePoints::SecondsLeft();
    m_ShowDouble = left >= 1;
    m_DoubleTip->SetActive(m_ShowDouble);
    m_TimeText->SetText(YmTimeSystem::TimeSpanFormat(left));
}

void Ym_Popup_LeftIcon::OnBtn_Btn() {
    if (m_Dialog) m_Dialog->OnClose([icon = Ref<Ym_Popup_LeftIcon>(this)] { icon->OnActCallback(*icon->popupData); });
}

void Ym_Popup_LeftIcon::OnActCallback(PopupDataConfig& act) {
    if (FloatItem* icon = FloatItem::Of(act)) icon->OnButtonClicked();
    else act.Entry().Open(act, false).Forget();
}
