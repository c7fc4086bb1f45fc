/*
 * Runs the settings popup. Init hides what this build or phone doesn't offer; after that a handler
 * changes a stored setting or calls a service, and UpdateUI redraws both pages from the stored
 * state. Services are looked up at the moment of use, because they may be absent. Signing out
 * takes several steps: a question, a wait with a limit, then a redraw.
 */
#include "app/settings/UIPopup_Setting.h"

#include "app/scenes/SceneLoader.h"
#include "app/services/AccountPages.h"
#include "app/settings/SocialRedDot.h"
#include "app/settings/UIPopup_About.h"
#include "app/settings/UIPopup_DiscardModeSetting.h"
#include "app/settings/YmDialog_popup_language.h"
#include "economy/services/GiftCodes.h"
#include "economy/services/Store.h"
#include "engine/core/Log.h"
#include "engine/draw/Afterimage.h"
#include "engine/files/Settings.h"
#include "engine/scene/Scene.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/MessageTips.h"
#include "ui/messages/OperationLoading.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/MainSave.h"
#include "userdata/support/YmAIHelper.h"

namespace {

const TextId SettingTitle{9200001}, SocialTitle{9200075};
const TextId NoConnection{9100026}, TryLater{9100090}, Ok{9100004}, Yes{9100081}, No{9100082};
const TextId SignIn{9200012}, SignOutText{9200020}, SignOutQuestion{9200062}, SignOutOfPhoneQuestion{9200063}, Waiting{9200025};
const AssetKey doubleTap("Assets/Kitchen/UI_Pub/Sprites/setting/2_icon.png"), tripleTap("Assets/Kitchen/UI_Pub/Sprites/setting/3_icon.png");
constexpr std::string_view Vibration = "vibration_enable";
constexpr float SignOutSeconds = 1.5f; // until the phone has forgotten the account

// Kept by Instances and not in the save, so the news counts as unseen again on the next run.
struct SocialPageNews {
    bool unseen = true;
};

// False as well when there is no account service, so the button then offers to sign in.
bool IsSignedIn() {
    auto* account = Service<AccountPages>::Get();
    return account && account->IsSignedIn();
}

// The button needs a child named on and one named off; one of the two is shown, never both.
void ShowSwitch(const Node& button, bool on) {
    button.Find("on")->SetActive(on);
    button.Find("off")->SetActive(!on);
}

} // namespace

// On the Chinese Android build the phone's SDK decides; of the others, only Harmony has no social
// page.
bool UIPopup_Setting::HasSocialPage() {
    const auto& build = YmGameConfigManager::Instance();
    return build.IsAndroidCN() ? YmBaseSDKManager::Instance().getSocialPageState() : !build.IsHarmony();
}

// Returned by reference, so that UpdateUI can clear the flag that SocialRedDot reads.
bool& UIPopup_Setting::NeedShowSocialDot() { return Instances::Of<SocialPageNews>().unseen; }
Task<> UIPopup_Setting::Show() { co_await YmUIDialogManager::ShowDialog<UIPopup_Setting>(); }

void UIPopup_Setting::Init(Node* node) {
    YmUIDialog::Init(node);
    // Bound with MayMiss, hence the check: a template without this button will do too.
    if (m_btn_test) m_btn_test->Destroy();
    // The store and the gift codes are looked for only here, so one that arrives later doesn't
    // bring its button back before Init runs again.
    m_Button_Restore->SetActive(Service<Store>::Get());
    m_Button_Code->SetActive(Service<GiftCodes>::Get());
    m_Vibration_Node->SetActive(YmBaseSDKManager::Instance().isVibrationSupported());
    _pageChangeBtnContainer->SetActive(HasSocialPage());
    _btnSetting->SetSelectedChangedHandle([this](auto&, bool) { OnSelectChanged(Page::Setting); });
    _btnSocial->SetSelectedChangedHandle([this](auto&, bool) { OnSelectChanged(Page::Social); });
}

void UIPopup_Setting::OnShow() {
    BareDialog::OnShow();
    UpdateUI();
    m_GMMenu->SetActive(YmGameConfigManager::Instance().CanShowDebugView());
}

void UIPopup_Setting::UpdateUI() {
    ShowSwitch(*m_Button_Music, YmKitchenSoundsManager::Instance().MusicEnable());
    ShowSwitch(*m_Button_Sound, YmKitchenSoundsManager::Instance().SoundEnable());
    // A phone where this was never set counts as on.
    ShowSwitch(*m_Vibration_Node, Settings::Get(Vibration, 1) == 1);
    SetSprite(m_Gesture, UIPopup_DiscardModeSetting::IsTripleTap() ? tripleTap : doubleTap);

    auto* account = Service<AccountPages>::Get();
    m_SigninText->OnSetLanCfgId(IsSignedIn() ? SignOutText : SignIn);
    m_TextAccountId->SetUserId(account ? account->UserId() : "");

    const bool social = _displayType == Page::Social;
    _btnSetting->SetSelect(!social);
    Afterimage::SetActive(*_settingPage, !social);
    _btnSocial->SetSelect(social);
    Afterimage::SetActive(*_socialPage, social);
    m_TitleText->OnSetLanCfgId(social ? SocialTitle : SettingTitle);
    // Has to come before the dots are updated below, or they would still see the old flag.
    if (social) NeedShowSocialDot() = false;

    YmKVDataBase& save = MainSave();
    _award_fb->SetActive(!save.ReadBool("KEY_BIND_FB"));
    _award_wb->SetActive(!save.ReadBool("KEY_BIND_WEIBO"));
    for (SocialRedDot* dot : Scene::FindAll<SocialRedDot>(Search::All)) dot->UpdateView();
}

void UIPopup_Setting::OnSelectChanged(Page page) {
    // UpdateUI picks the page from this field, so it is set first.
    _displayType = page;
    UpdateUI();
}

// ---------------------------------------------------------------- switches

void UIPopup_Setting::OnMusicSwitch() {
    auto& sounds = YmKitchenSoundsManager::Instance();
    sounds.SetMusicEnable(!sounds.MusicEnable());
    UpdateUI();
}

void UIPopup_Setting::OnSoundSwitch() {
    auto& sounds = YmKitchenSoundsManager::Instance();
    sounds.SetSoundEnable(!sounds.SoundEnable());
    UpdateUI();
}

void UIPopup_Setting::OnVibrationSwitch() {
    // Never set reads as 1, so the first tap stores 0; the next finds 0 and stores 1.
    Settings::Set(Vibration, Settings::Get(Vibration, 1) == 0 ? 1 : 0);
    UpdateUI();
}

void UIPopup_Setting::OnTouchSetting() { UIPopup_DiscardModeSetting::Show().Forget(); }

// ---------------------------------------------------------------- services

void UIPopup_Setting::OnRestoreClicked() {
    // Offline the store isn't asked at all, and the player gets a message instead.
    if (!LocalPhone::Instance().IsNetworkReachable()) CharacterMessageTips::ShowMessage(NoConnection, TryLater, Ok, 0);
    else if (auto* store = Service<Store>::Get()) store->RestorePurchases(true);
}

void UIPopup_Setting::OnCodeClicked() {
    if (auto* codes = Service<GiftCodes>::Get()) codes->AskForCode();
}

void UIPopup_Setting::OnLanguageSetting() { YmDialog_popup_language::Show().Forget(); }
void UIPopup_Setting::OnAboutUs() { UIPopup_About::Show().Forget(); }

void UIPopup_Setting::OnSelectIcon() {
    if (auto* account = Service<AccountPages>::Get()) account->ShowChooseIcon();
}

void UIPopup_Setting::OnContactClicked() {
    YmAIHelper::Instance().UpdateUserInfo("setting");
    YmAIHelper::Instance().ShowFaqSections("E001");
}

// Asks for the state at the tap and doesn't rely on the label, which may be out of date.
void UIPopup_Setting::OnBtnConnect() { IsSignedIn() ? OnConnectLoginout() : OnConnectLogin(); }

void UIPopup_Setting::OnConnectLogin() {
    auto* account = Service<AccountPages>::Get();
    if (!account) return;
    // The first callback redraws this popup and so is dropped once the popup is gone. The second
    // captures nothing of it and reloads the map even then.
    account->ShowConnect(WhileAlive(*this, [this] { UpdateUI(); }), [] {
        Log::Warning("用户数据同步成功...");
        SceneLoader::Instance().ReloadMainScene().Forget();
    });
}

void UIPopup_Setting::OnConnectLoginout() {
    const bool ofPhone = YmBaseSDKManager::Instance().GetAccountType() == YmBaseSDKManager::AccountType::Apple;
    MessageTips::ShowMessage(SignOutText, ofPhone ? SignOutOfPhoneQuestion : SignOutQuestion, Yes, No, WhileAlive(*this, [this](bool yes) {
                                 if (yes) SignOut().Forget();
                             }));
}

Task<> UIPopup_Setting::SignOut() {
    // Two sides can fill this: the account service with its result, or the waiting sign with false
    // when patience runs out. The lambdas hold copies, which share one result.
    Completion<bool> answer;
    Subscription sign = OperationLoading::ShowPatiently(Waiting, [answer]() mutable { answer.Set(false); });
    // Started apart from the wait below, so a slow service can't hold the popup up beyond the
    // limit.
    Go([answer]() mutable -> Task<> { answer.Set(co_await Service<AccountPages>::Get()->SignOut()); }).Forget(); // it may answer late
    // A false, whether from the service or from lost patience, sends no event but still goes on to
    // the redraw.
    if (co_await answer) ZRAPro_SGameEvent::Instance().SendUserLogoutEvent();
    // Without this pause the redraw could still find the account signed in. The iOS channel skips
    // it.
    if (YmGameConfigManager::Instance().Channel() != StoreChannel::Ym_IOS) co_await Seconds(SignOutSeconds);
    // The popup may have been closed during the waits.
    if (Alive()) UpdateUI();
}

// ---------------------------------------------------------------- social pages

void UIPopup_Setting::OnSocialBtnFb() { YmBaseSDKManager::Instance().IntentToFacebookMainPage(); }
void UIPopup_Setting::OnSocialBtnWb() { YmBaseSDKManager::Instance().followWeibo(); }
void UIPopup_Setting::OnSocialBtnQQ() { YmBaseSDKManager::Instance().joinQQGroup(); }
