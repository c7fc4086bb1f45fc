/*
 * Sets up an event's icon with its score, counts down the double points beside it, and on a tap
 * closes the dialog before opening the event. Init must run first, as it supplies the row and the
 * dialog.
 */
#include "activities/frame/level/Ym_Popup_LeftIcon.h"

#include "activities/frame/level/Collecting.h"
#include "config/kitchen/CF2_1.h"
#include "economy/icons/FloatItem.h"
#include "level/control/LevelStart.h"
#include "platform/clock/YmTimeSystem.h"

void Ym_Popup_LeftIcon::Init(YmUIDialog& dialog, PopupDataConfig& act, const LevelStart& start) {
    m_Dialog = &dialog;
    popupData = &act;
    Bind(*GetNode());
    m_ShowDouble = act.p1 == 1;
    const int score = act.Entry().As<LevelActivities>()->LeftIconScore(start.lvConfig && start.lvConfig->IsHard());
    if (!score) return;
    m_Text->GetNode()->Parent()->SetActive(true);
    m_Text->SetText(std::to_string(score));
}

void Ym_Popup_LeftIcon::Update() {
    if (!m_ShowDouble) return;
    std::int64_t left = DoublePoints::SecondsLeft();
    // The frame that finds less than a second left still hides the tip; after it Update returns
    // early until Init runs again.
    m_ShowDouble = left >= 1;
    m_DoubleTip->SetActive(m_ShowDouble);
    m_TimeText->SetText(YmTimeSystem::TimeSpanFormat(left));
}

void Ym_Popup_LeftIcon::OnBtn_Btn() {
    if (!m_Dialog) return;
    // Row and flag are captured by value, so the callback doesn't need this icon, which may go
    // with its dialog.
    m_Dialog->OnClose([act = popupData, closesAll = m_ClosesAll] { // as a tap on the row's icon
        if (closesAll) YmUIDialogManager::OnCloseAllDialog();
        if (FloatItem* icon = FloatItem::Of(*act)) icon->OnButtonClicked();
        else act->Entry().Open(*act, false).Forget();
    });
}
