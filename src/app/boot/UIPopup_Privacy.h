/*
 * Holds the consent dialog and the key under which its answer is kept. Callers await Show, which
 * opens the dialog if Accepted finds no earlier yes. Confirming stores the answer and closes,
 * leaving quits the game, and the links open pages while the dialog stays.
 */
#pragma once
#include "app/links/YmURL.h"
#include "ui/dialogs/YmUIDialog.h"

// Asks once on each device for the player's consent. One accepts, or leaves the game.
class UIPopup_Privacy final : public YmUIDialog {
    DIALOG(UIPopup_Privacy, "Assets/Kitchen/UI_Pub/Prefab/popup_privacy.prefab")
public:
    // The answer is stored under this text, so another key would have every player asked again.
    static constexpr const char* KEY_USER_ACCEPT_PRIVACY = "KEY_USER_ACCEPT_PRIVACY";

    static bool Accepted();
    static Task<> Show(); // ends once it is accepted, at once if it was before

    void OnConfig() override;
    // Takes the key press and does nothing, so the question can't be escaped without an answer.
    bool OnEscapePressed() override { return true; }

private:
    // The text links pass this to turn scaling off; the two buttons above them keep the default.
    static constexpr TouchOptions Link{.scale = false};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &UIPopup_Privacy::OnConfirmBtnClicked};
    Tap m_OnExit{this, "Bg/btn_exit", &UIPopup_Privacy::OnExitBtnClicked};
    Tap m_OnTerms{this, "Bg/content/Terms", &UIPopup_Privacy::OnTermsClick};
    Tap m_OnOverseaPrivacy{this, "Bg/content/privacy", &UIPopup_Privacy::OnOverseaPrivacyClicked};
    Tap m_OnProtocol{this, "Bg/content/ScrollView/Viewport/Content/links/protocol", &UIPopup_Privacy::OnProtocolClicked, Link};
    Tap m_OnPrivacy{this, "Bg/content/ScrollView/Viewport/Content/links/privacy", &UIPopup_Privacy::OnPrivacyClicked, Link};
    Tap m_OnKidsProtocol{this, "Bg/content/ScrollView/Viewport/Content/links/kids_potocol", &UIPopup_Privacy::OnKidsProtocolClicked, Link};
    Tap m_OnKidsPrivacy{this, "Bg/content/ScrollView/Viewport/Content/links/kids_privacy", &UIPopup_Privacy::OnKidsPrivacyClicked, Link};

    void OnConfirmBtnClicked();
    void OnExitBtnClicked();
    void OnTermsClick() {}
    void OnOverseaPrivacyClicked() {}
    void OnProtocolClicked() { YmURL::PROTOCOL.Open(); }
    void OnPrivacyClicked() { YmURL::PRIVACY.Open(); }
    void OnKidsProtocolClicked() { YmURL::KIDS_PROTOCOL.Open(); }
    void OnKidsPrivacyClicked() { YmURL::KIDS_PRIVACY.Open(); }
};
