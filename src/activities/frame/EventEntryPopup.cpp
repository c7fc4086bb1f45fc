#include "activities/frame/EventEntryPopup.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"

Task<> EventEntryPopup::Show(PopupDataConfig& row, bool automatic, Invitation invitation) {
    const std::string key = invitation.key.empty() ? row.GetPopupResourcePath() : invitation.key;
    return Open<EventEntryPopup>(row, automatic, key, [invitation](EventEntryPopup& popup) { popup.m_Invitation = invitation; });
}

void EventEntryPopup::OnDataAssigned() {
    _phaseText->GetNode()->Parent()->SetActive(m_Invitation.phase > 0);
    _phaseText->OnSetText(m_Invitation.phase);
    if (m_Invitation.description) _descriptionText->OnSetLanCfgId(m_Invitation.description);
}

void EventEntryPopup::OnShow() {
    EventPage::OnShow();
    if (m_Invitation.shown) m_Invitation.shown();
}

void EventEntryPopup::OnGoBtnClicked() {
    if (Closing()) return;
    if (m_Invitation.join) m_Invitation.join();
    PopupEntry::RebuildIcons();
    if (!m_Invitation.next) return OpenActivityLevelPopup();
    PopupManager::Instance().ClearAllPopup();
    OnClose([this] { LeadsTo(m_Invitation.next()); });
}
