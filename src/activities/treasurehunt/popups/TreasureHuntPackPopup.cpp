/*
 * Shows the hunt's pack offer if its row exists and is available, and keeps the arrows and dots in
 * step with its two pages.
 */
#include "activities/treasurehunt/popups/TreasureHuntPackPopup.h"

#include "economy/calendar/PopupManager.h"

Task<> TreasureHuntPackPopup::Show(const HuntTheme& theme) {
    PopupDataConfig* row = PopupManager::Instance().GetPopupDataConfigByResourceName(theme.PackName());
    if (row && row->IsAvailable()) co_await PopupBase::Show<TreasureHuntPackPopup>(*row, false);
}

void TreasureHuntPackPopup::OnShowed() {
    OfferPopup::OnShowed();
    m_PageView->OnSelectGridChanged = [this](int page) { OnGridIndexChanged(page); };
}

void TreasureHuntPackPopup::OnGridIndexChanged(int page) {
    _btnLeft->SetActive(page > 0);
    _btnRight->SetActive(page == 0);
    _dotLeft->SetActive(page == 0);
    _dotRight->SetActive(page > 0);
}

void TreasureHuntPackPopup::TurnPage() {
    // The right arrow shows only on page 0, so it tells which way to turn: with a width of 600 to
    // -600, else back to 0.
    m_PageView->MoveToPositionWithAction({_btnRight->ActiveSelf() ? -m_PageView->GetNode()->Size().x : 0, 0});
}
