/*
 * Declares the settings popup and ties its template to code. Child members reach nodes that the
 * popup redraws, Tap members send a touch to a handler, and several buttons appear once as each.
 * The page in view is the only state of its own; the switches, the account and the rewards are
 * read afresh from their owners on each redraw.
 */
#pragma once
#include "app/services/UITextAccountId.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/touch/YmUISelectButton.h"
#include "ui/words/YmUILangText.h"

// Two pages behind two tabs: switches and services, and the game's social pages.
class UIPopup_Setting final : public BareDialog {
    DIALOG(UIPopup_Setting, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_setting.prefab")
public:
    static bool HasSocialPage();
    static bool& NeedShowSocialDot(); // until the social page was seen in this run
    static Task<> Show();

    void Init(Node* node) override;
    void OnShow() override;

private:
    enum class Page { Setting = 101, Social = 102 };
    // A new dialog opens on the settings; the choice lasts as long as the dialog object.
    Page _displayType = Page::Setting;

    Child<YmUILangText> m_TitleText{this, "Bg/title/Text"};
    // The first node holds both tabs, so hiding it leaves the player on the settings page.
    Child<Node> _pageChangeBtnContainer{this, "Bg/btn"}, _settingPage{this, "Bg/setting"}, _socialPage{this, "Bg/social"};
    Child<YmUISelectButton> _btnSetting{this, "Bg/btn/setting"}, _btnSocial{this, "Bg/btn/social"};
    // Only m_btn_test may be missing from the template; m_GMMenu is used without a check and has
    // to be there.
    Child<Node> m_btn_test{this, "Bg/btn_test", MayMiss}, m_GMMenu{this, "CanvasGMMenu"};
    Tap OnBtnClose{this, "Bg/btn_close", &UIPopup_Setting::OnCloseBtnClicked};

    // ---- switches
    Child<Node> m_Button_Music{this, "Bg/setting/switchs/btn_music"}, m_Button_Sound{this, "Bg/setting/switchs/btn_sound"};
    // This node is both the switch and the thing hidden on a phone that can't vibrate.
    Child<Node> m_Vibration_Node{this, "Bg/setting/switchs/btn_vibration"};
    Child<Image> m_Gesture{this, "Bg/setting/bottom/btn_gesture"};
    // The paths repeat those of the Child members above, so a changed path has to be changed in
    // both places.
    Tap m_OnMusic{this, "Bg/setting/switchs/btn_music", &UIPopup_Setting::OnMusicSwitch, {.scale = false}};
    Tap m_OnSound{this, "Bg/setting/switchs/btn_sound", &UIPopup_Setting::OnSoundSwitch, {.scale = false}};
    Tap m_OnVibration{this, "Bg/setting/switchs/btn_vibration", &UIPopup_Setting::OnVibrationSwitch, {.scale = false}};
    Tap m_OnGesture{this, "Bg/setting/bottom/btn_gesture", &UIPopup_Setting::OnTouchSetting, {.scale = false}};

    // ---- services; the template keeps app icon, help and sign-in hidden
    Child<Node> m_Button_Restore{this, "Bg/setting/content/btn_purchase"}, m_Button_Code{this, "Bg/setting/content/btn_code"};
    Child<YmUILangText> m_SigninText{this, "Bg/setting/content/btn_signin/Text"};
    // Needs a YmUILangText on the same node; without one the id isn't shown.
    Child<UITextAccountId> m_TextAccountId{this, "Bg/setting/others/userid"};
    Tap m_OnRestore{this, "Bg/setting/content/btn_purchase", &UIPopup_Setting::OnRestoreClicked};
    Tap m_OnCode{this, "Bg/setting/content/btn_code", &UIPopup_Setting::OnCodeClicked};
    Tap m_OnLanguage{this, "Bg/setting/content/btn_language", &UIPopup_Setting::OnLanguageSetting};
    Tap m_OnAbout{this, "Bg/setting/content/btn_about", &UIPopup_Setting::OnAboutUs};
    Tap m_OnSelectIcon{this, "Bg/setting/bottom/btn_select_icon", &UIPopup_Setting::OnSelectIcon};
    Tap m_OnHelp{this, "Bg/setting/content/btn_help", &UIPopup_Setting::OnContactClicked};
    Tap m_OnSignin{this, "Bg/setting/content/btn_signin", &UIPopup_Setting::OnBtnConnect};

    // ---- social pages
    Child<Node> _award_fb{this, "Bg/social/fb/award"}, _award_wb{this, "Bg/social/wb/award"};
    Tap m_OnFb{this, "Bg/social/fb", &UIPopup_Setting::OnSocialBtnFb};
    Tap m_OnWb{this, "Bg/social/wb", &UIPopup_Setting::OnSocialBtnWb};
    Tap m_OnQQ{this, "Bg/social/qq", &UIPopup_Setting::OnSocialBtnQQ};

    // Redraws everything, so one call is enough after whatever has changed.
    void UpdateUI();
    void OnSelectChanged(Page page);

    void OnMusicSwitch();
    void OnSoundSwitch();
    void OnVibrationSwitch();
    void OnTouchSetting();

    void OnRestoreClicked();
    void OnCodeClicked();
    void OnLanguageSetting();
    void OnAboutUs();
    void OnSelectIcon();
    void OnContactClicked();
    // Picks one of the next two; OnConnectLoginout asks first, and only a yes leads to SignOut.
    void OnBtnConnect();
    void OnConnectLogin();
    void OnConnectLoginout();
    Task<> SignOut();

    void OnSocialBtnFb();
    void OnSocialBtnWb();
    void OnSocialBtnQQ();
    void OnLike() { OnSocialBtnFb(); }
};
