#pragma once
#include "activities/candyworkshop/CDFProgress.h"
#include "activities/frame/EventPage.h"

// Shows the candy machine, and thereby begins a run.
class CDFPopup final : public EventPage {
    DIALOG(CDFPopup, "Assets/Kitchen/Act_CDF/map/Prefab/CDF.prefab")
public:
    static EventRules::Sheet HowToPlay();

    void OnShowed() override;
    void OnClosed() override;

private:
    Child<CDFProgress> _progress{this, "Bg/bar"};
    Tap _btnStart{this, "Bg/btn_start", &CDFPopup::OpenActivityLevelPopup};

    EventRules::Sheet Rules() const override { return HowToPlay(); }
    void OnDataAssigned() override;
};
