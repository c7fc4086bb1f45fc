/*
 * Ties the buttons of a popup to their handlers by the path of each node. Four open a fixed link,
 * one goes to the account service, and one closes the dialog.
 */
#pragma once
#include "app/links/YmURL.h"
#include "ui/dialogs/BareDialog.h"

// The legal links. The template keeps the button that erases the save hidden.
class UIPopup_About final : public BareDialog {
    DIALOG(UIPopup_About, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_about.prefab")
public:
    static Task<> Show();

private:
    // The paths must match the prefab named above, so a node renamed there has to be renamed here
    // as well.
    Tap m_OnPrivacy{this, "Bg/content/links/btn_privacy", &UIPopup_About::OnPrivacyClicked};
    Tap m_OnProtocol{this, "Bg/content/links/btn_protocol", &UIPopup_About::OnProtocolClicked};
    Tap btnKidsPrivacy{this, "Bg/content/links/btn_kidsprivacy", &UIPopup_About::OnKidsPrivacyClicked};
    Tap btnKidsProtocol{this, "Bg/content/links/btn_kidsprotocol", &UIPopup_About::OnKidsProtocolClicked};
    Tap m_Button_Erasedata{this, "Bg/content/btn_erase", &UIPopup_About::OnErasedataClicked};
    Tap OnBtnClose{this, "Bg/btn_close", &UIPopup_About::OnCloseBtnClicked};

    void OnPrivacyClicked() { YmURL::PRIVACY.Open(); }
    void OnProtocolClicked() { YmURL::PROTOCOL.Open(); }
    void OnKidsPrivacyClicked() { YmURL::KIDS_PRIVACY.Open(); }
    void OnKidsProtocolClicked() { YmURL::KIDS_PROTOCOL.Open(); }
    void OnErasedataClicked();
};
