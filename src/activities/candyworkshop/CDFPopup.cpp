#include "activities/candyworkshop/CDFPopup.h"

#include "activities/candyworkshop/CDFDataManager.h"
#include "economy/calendar/PopupEntry.h"

static const AssetKey rules("Assets/Kitchen/Act_CDF/map/Prefab/CDF_tips.prefab");

EventRules::Sheet CDFPopup::HowToPlay() { return {rules, CDFDataManager::KEY_CDF_GUIDE}; }

void CDFPopup::OnDataAssigned() {
    _progress->UpdateView();
    if (auto* target = CDFDataManager::Instance().GetCurrentTargetRewardConfig()) CDFDataManager::Report("expo", target->level - 1);
}

void CDFPopup::OnShowed() {
    EventPage::OnShowed();
    CDFDataManager::Instance().SetCDFPopupDisplayed(true);
    ShowRulesOnce().Forget();
}

void CDFPopup::OnClosed() {
    PopupEntry::RebuildIcons();
    EventPage::OnClosed();
}
