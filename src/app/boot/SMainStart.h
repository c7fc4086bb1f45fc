/*
 * Declares the scene that leads from the splash to the title screen. Open starts it from outside,
 * and the private tasks divide up the way: splash, loading, consent, last preparations. They share
 * the progress, the consent wait and the flags below. Parts of the scene are bound by path, and
 * four taps lead to the handlers at the end.
 */
#pragma once
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/touch/YmInputController.h"
#include "ui/widgets/YmProgressBarImage.h"

// The first scene, from the maker's sign to the Play button. GameEntry takes over from there. docs/start.md tells the way.
class SMainStart final : public Component, public Bound, public YmEscapeListener {
    COMPONENT(SMainStart)
public:
    // A caller may let this task run on its own: the "boot" place in StartPlay.cpp does, then
    // looks for the node "company" within a second.
    static Task<> Open();

    Task<> StartInit2Async(); // an end of the loading without version check and wipe
    bool OnEscapePressed() override;

    void Describe(Fields& f) override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;

private:
    static constexpr float m_UMPTimeoutThreshold = 30; // questions for the consent status, one a second

    // These paths have to match the node names in the scene, so a rename there needs one here too.
    Child<Node> _companySplash{this, "company"}, m_GameCanvas{this, "Canvas"};
    Child<Animator> _companySplashLogoAnimator{this, "company/logo"};
    Child<Node> m_YmProgressBar{this, "Canvas/ProgressBar"};
    Child<Text> m_YmProgressBarText{this, "Canvas/ProgressBar/text_progress"};
    Child<YmProgressBarImage> m_YmProgressBarImage{this, "Canvas/ProgressBar/bar_color"};
    Child<Node> m_ButtonGroup{this, "Canvas/btn_ani"}, m_AccountNode{this, "Canvas/btn_ani/btn_connect"};
    Child<Node> m_Button_Service{this, "Canvas/btn_service"};
    Child<Node> m_CNVersionInfo{this, "Canvas/cn_info"}, m_AgeButton{this, "Canvas/cn_info/age"};
    // Marked MayMiss, unlike the other children here, so code that uses it must reckon with its
    // absence.
    Child<Node> m_GMNode{this, "CanvasGMMenu", MayMiss};
    Ref<Node> m_DebugCanvas;
    // The tap sits on the inner of two nodes that share the name btn_play.
    Tap m_OnStart{this, "Canvas/btn_ani/btn_play/btn_play", &SMainStart::OnStart};
    Tap m_OnService{this, "Canvas/btn_service", &SMainStart::OnService};
    Tap m_OnICP{this, "Canvas/cn_info/ICP", &SMainStart::OnICP, {.scale = false}};
    Tap m_OnAgeTips{this, "Canvas/cn_info/age", &SMainStart::OnAgeTips};

    // Kept with fractions, while ShowProgress takes a whole percent.
    float m_loadingProgress = 0; // percent
    float m_UMPCheckTick = 0, m_UMPWaitTime = 0;
    int UMPStatusCode = 0;
    bool ResourceLoaded = false, AttAndAdsChecked = false, CanResponseEscape = false;
    bool m_Starting = false, m_StartVideoPlaying = false;

    Task<> Run();
    Task<> ShowLaunchAnimation();
    void OnSplashComplete();
    Task<> StartLoad();
    Task<> OnloadOnlineParam(std::string configJsonString);
    Task<bool> OnLoadCfgData();
    Task<> FadeSplash();
    Task<> AskForConsent();
    Task<> StartInit();
    Task<> OnCheckConditionComplete();
    void CheckOldVersionData();

    bool ConsentWaitIsOver() const;
    void CheckAttAndLoadAds();
    void ShowProgress(int percent);

    void OnStart();
    void OnService();
    void OnICP();
    void OnAgeTips();
};
