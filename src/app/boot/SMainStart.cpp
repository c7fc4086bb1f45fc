#include "app/boot/SMainStart.h"

#include "app/boot/GameEntry.h"
#include "app/boot/NewPlayerWipe.h"
#include "app/boot/OldSave.h"
#include "app/boot/SaveTrouble.h"
#include "app/boot/UIPopup_Privacy.h"
#include "app/boot/YmNewVersionDialog.h"
#include "app/services/AgeTips.h"
#include "config/game/AddressableAssetManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "engine/core/Random.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/scene/YmAnimatorExt.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "foundation/web/YmOnlineParam.h"
#include "platform/notifications/YmLocalNotificationManager.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/messages/MessageTips.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/start/BootMoment.h"
#include "userdata/support/YmAIHelper.h"
#include "userdata/update/YmUpdateCheck.h"

namespace {
const AssetKey bootScene("Assets/Kitchen/Start/SceneStart.prefab");
const TextId QuitTitle{9301015}, QuitQuestion{9301020}, Yes{9100081}, No{9100082};
const TextId WelcomeBack{9100127}, OldSaveGift{9100128}, Thanks{9100129}, Percent{9600006};
constexpr float SplashSeconds = 2;
constexpr float LastStretch = 220; // percent a second
constexpr int FramesASecond = 62;

enum Consent { Unknown = 0, AskThePlayer = 1, NotNeeded = 3, Given = 4 };

bool IsChineseStore() { return YmGameConfigManager::Instance().IsAndroidCN() || YmGameConfigManager::Instance().IsHarmony(); }
} // namespace

Task<> SMainStart::Open() {
    Time::SetFrameRate(FramesASecond);
    co_await YmLanguageManager::Instance().Init(); // its bar has words
    if (Ref<Template> scene = co_await YmGameResManager::LoadPrefab(bootScene)) scene->Instantiate()->SetName("boot");
    else Frame::Quit(1);
}

void SMainStart::Describe(Fields& f) { f("debugCanvas", &m_DebugCanvas); }

void SMainStart::Start() {
    Bind(*GetNode());
    for (Node* later : {m_GameCanvas.Get(), m_ButtonGroup.Get(), m_Button_Service.Get()}) later->SetActive(false);
    for (Node* forDevelopers : {m_GMNode.Get(), m_DebugCanvas.Get()})
        if (forDevelopers) forDevelopers->Destroy();
    StartRoutine(Run());
}

void SMainStart::OnDestroy() {
    Assets::Release(bootScene);
    Assets::Release("Assets/Kitchen/Start/Title/");
}

// ---------------------------------------------------------------- the way to the Play button

Task<> SMainStart::Run() {
    co_await ShowLaunchAnimation();
    co_await StartLoad();
    co_await Until([this] { return ResourceLoaded && ConsentWaitIsOver(); });
    co_await OnCheckConditionComplete();
}

Task<> SMainStart::ShowLaunchAnimation() {
    co_await Seconds(SplashSeconds);
    OnSplashComplete();
    FadeSplash().Forget();
}

Task<> SMainStart::FadeSplash() {
    co_await YmAnimatorExt::PlayAsync(*_companySplashLogoAnimator, "compana_logo_fadeOut");
    if (Alive()) _companySplash->Destroy();
}

void SMainStart::OnSplashComplete() {
    m_CNVersionInfo->SetActive(false);
    m_GameCanvas->SetActive(true);
    ShowProgress(0);
    ZRAPro_SGameEvent::Instance().InitErrorMessageEvent();
}

Task<> SMainStart::StartLoad() {
    YmInputController::AddEscapeListener(*this);
    auto& remote = YmOnlineParam::Instance();
    remote.Init(std::string(YmGameConfigManager::PackageId), YmOnlineParamChannel::国内);
    co_await OnloadOnlineParam((co_await remote.OnLoadConfig("upgrade")).value_or(""));
}

Task<> SMainStart::OnloadOnlineParam(std::string configJsonString) {
    if (!co_await OnLoadCfgData()) co_return;
    m_CNVersionInfo->SetActive(true); // the age rating is for all
    m_CNVersionInfo->Find("ICP")->SetActive(IsChineseStore() || YmGameConfigManager::Instance().IsIOSCN());
    m_AgeButton->SetActive(Service<AgeTips>::Get());
    co_await Until([this] { return !_companySplash; }); // no dialog opens over it
    if (!co_await SaveTrouble::TellAtStart()) co_return;
    if (const auto update = YmUpdateCheck::Instance().CheckVersion(configJsonString); update.needUpdate)
        co_await YmNewVersionDialog::Show(update.forceUpdate);
    co_await StartInit();
}

Task<bool> SMainStart::OnLoadCfgData() {
    YmDebug::Log("加载配置数据...");
    auto& tables = AddressableAssetManager::Instance();
    co_await tables.LoadTables();
    if (!tables.TablesAreWhole()) {
        Log::Error("the game can't start: its tables are missing or damaged. The save is untouched");
        Frame::Quit(1);
        co_return false;
    }
    YmDebug::Log("加载配置数据完成...");
    co_return true;
}

Task<> SMainStart::StartInit() {
    WipeSaveOfNewPlayer();
    BootMoment::Pass(BootMoment::SaveSettled);
    CanResponseEscape = true;
    GameEntry::Prepare();
    co_await YmKitchenSoundsManager::Instance().InitSoundsManager();
    ResourceLoaded = true;
}

Task<> SMainStart::StartInit2Async() {
    if (std::exchange(m_StartVideoPlaying, true)) co_return;
    co_await YmKitchenSoundsManager::Instance().InitSoundsManager();
    ResourceLoaded = true;
}

Task<> SMainStart::AskForConsent() {
    co_await UIPopup_Privacy::Show();
    if (Alive()) CheckAttAndLoadAds();
}

Task<> SMainStart::OnCheckConditionComplete() {
    if (UMPStatusCode == NotNeeded || UMPStatusCode == Given) CheckAttAndLoadAds();
    if (UMPStatusCode == AskThePlayer) AskForConsent().Forget();
    while (m_loadingProgress < 100) { // the load is quicker than the eye
        m_loadingProgress += Time::Delta() * LastStretch;
        ShowProgress(std::min(int(m_loadingProgress), 100));
        co_await NextFrame();
    }
    co_await Milliseconds(100);
    m_YmProgressBar->SetActive(false);
    m_AccountNode->SetActive(!IsChineseStore());
    m_ButtonGroup->SetActive(true);
    m_Button_Service->SetActive(YmAIHelper::Exists());
    CheckOldVersionData();
}

void SMainStart::CheckOldVersionData() {
    auto receipt = OldSave::Settle();
    if (receipt)
        GladMessageTips::ShowMessage(WelcomeBack, OldSaveGift, Thanks, 0, [=](bool) { CommonRewardDialog::ShowReward(*receipt).Forget(); });
}

// ---------------------------------------------------------------- the bar and the consent status

void SMainStart::Update() {
    if (m_UMPWaitTime >= m_UMPTimeoutThreshold) return;
    if (m_YmProgressBar->ActiveInTree()) {
        m_loadingProgress += Time::Delta() * Random::Shared().Range(2.f, 8.f);
        ShowProgress(std::min(int(m_loadingProgress), ResourceLoaded && UMPStatusCode != Unknown ? 100 : 99));
    }
    if (UMPStatusCode != Unknown || (m_UMPCheckTick += Time::Delta()) <= 1) return;
    m_UMPCheckTick = 0;
    UMPStatusCode = YmBaseSDKManager::Instance().getUMPStatus();
    if (UMPStatusCode == Unknown) ++m_UMPWaitTime;
}

bool SMainStart::ConsentWaitIsOver() const { return UMPStatusCode != Unknown || m_UMPWaitTime >= m_UMPTimeoutThreshold; }

void SMainStart::ShowProgress(int percent) {
    m_YmProgressBarText->SetText(Percent(percent));
    m_YmProgressBarImage->SetPercent(float(percent), true);
}

void SMainStart::CheckAttAndLoadAds() {
    BootMoment::Pass(BootMoment::ConsentChecked);
    bool nobodyAgreed = UMPStatusCode == Unknown || (UMPStatusCode == AskThePlayer && !UIPopup_Privacy::Accepted());
    if (nobodyAgreed || std::exchange(AttAndAdsChecked, true)) return;
    BootMoment::Pass(BootMoment::AdsAllowed);
}

// ---------------------------------------------------------------- buttons

void SMainStart::OnStart() {
    if (std::exchange(m_Starting, true)) return;
    UMPStatusCode = YmBaseSDKManager::Instance().getUMPStatus();
    CheckAttAndLoadAds();
    GameEntry::StartGame().Forget();
    if (YmGameConfigManager::Instance().IsIOS()) YmLocalNotificationManager::Instance().ScheduleNotifications(false).Forget();
}

void SMainStart::OnService() {
    YmAIHelper::Instance().UpdateUserInfo("startpage");
    YmAIHelper::Instance().ShowFaqSections("E001");
}

void SMainStart::OnICP() { YmURL::ICP.Open(); }

void SMainStart::OnAgeTips() {
    if (auto* tips = Service<AgeTips>::Get()) tips->ShowAgeTips();
}

bool SMainStart::OnEscapePressed() {
    if (!CanResponseEscape || m_Starting) return true;
    auto answer = [](bool quit) {
        if (quit) Frame::Quit();
    };
    if (YmGameConfigManager::Instance().IsAndroidCN()) YmBaseSDKManager::Instance().ExitApp();
    else CharacterMessageTips::ShowMessage(QuitTitle, QuitQuestion, Yes, No, answer, true);
    return true;
}
