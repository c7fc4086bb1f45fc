#pragma once
#include "economy/calendar/PopupBase.h"
#include "engine/text/Text.h"

// The picnic's basket, with Play until it is full, and then with its gift.
class SamplePopup final : public PopupBase {
    DIALOG(SamplePopup, "Assets/Kitchen/Act_Sample/map/Prefab/Sample.prefab")

    Child<Text> m_Berries{this, "Bg/berries/Text"};
    Child<Node> m_Play{this, "Bg/btn_play"}, m_Get{this, "Bg/btn_get"};
    Tap m_OnPlay{this, "Bg/btn_play", &SamplePopup::OpenActivityLevelPopup};
    Tap m_OnGet{this, "Bg/btn_get", &SamplePopup::OnGet};

    void OnDataAssigned() override;
    void OnGet();
};
