#pragma once
#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/candyworkshop/CDFProgress.h"
#include "activities/frame/EventPage.h"
#include "economy/calendar/PopupEntry.h"

// Shows the candy machine, and thereby begins a run.
class CDFPopup final : public EventPage {
    DIALOG(CDFPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF.prefab")
public:
    static EventRules::Sheet HowToPlay() { return {rules, CDFDataManager::KEY_CDF_GUIDE}; }

    void OnShowed() override {
        EventPage::OnShowed();
        CDFDataManager::Instance().SetCDFPopupDisplayed(true);
        ShowRulesOnce().Forget();
    }

    void OnClosed() override {
        PopupEntry::RebuildIcons();
        EventPage::OnClosed();
    }

private:
    static inline const AssetKey rules{"Assets/Kitchen/Act_CDF/map/Prefab/CDF_tips.prefab"};

    Child<CDFProgress> _progress{this, "Bg/bar"};
    Tap _btnStart{this, "Bg/btn_start", &CDFPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnDataAssigned() override {
        _progress->UpdateView();
        if (auto* target = CDFDataManager::Instance().GetCurrentTargetRewardConfig()) CDFDataManager::Report("expo", target->level - 1);
    }
};
