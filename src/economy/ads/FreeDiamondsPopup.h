#pragma once
#include "economy/calendar/PopupBase.h"

// Offers the free diamonds: behind their icon, and to who leaves the shop without buying.
class FreeDiamondsPopup final : public PopupBase {
    DIALOG(FreeDiamondsPopup, "Assets/Kitchen/UI_Pub/Prefab/PeripheryPopup/FreeDiamonds.prefab")
public:
    static Task<> Show(); // the choice of auto-play only for who has taken it

    void OnStart() override;

private:
    bool showAutoPlayToggle = true;
    Child<Node> _autoPlayToggle{this, "Bg/Toggle"};
    Tap m_OnPlay{this, "Bg/btn_video", &FreeDiamondsPopup::OnPlayBtnClicked};

    static void OnAutoPlayToggleEvent(bool isOn);
    void OnPlayBtnClicked();
    void OnBtn_Close() override;
    static bool NeedShowSkipAdsPack();
};
