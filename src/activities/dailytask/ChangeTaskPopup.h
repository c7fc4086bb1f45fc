#pragma once
#include "ui/dialogs/YmUIDialog.h"

// Asks how another task is paid for.
class ChangeTaskPopup final : public YmUIDialog {
    DIALOG(ChangeTaskPopup, "Assets/Kitchen/Act_DailyTask/map/Prefab/popup_change_task.prefab")
public:
    enum class Choice { Keep, Video, Diamonds };
    static constexpr int Price = 5; // diamonds

    static Task<Choice> Show(); // ends when it is closed

    void OnShow() override;

private:
    Choice m_Choice = Choice::Keep;
    Tap m_OnVideo{this, "Bg/btn_ads", &ChangeTaskPopup::OnAdsBtnClicked};
    Tap m_OnDiamonds{this, "Bg/btn_diamond", &ChangeTaskPopup::OnDiamondBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &ChangeTaskPopup::OnCloseBtnClicked};

    void OnAdsBtnClicked() {
        m_Choice = Choice::Video;
        OnClose();
    }
    void OnDiamondBtnClicked();
};
