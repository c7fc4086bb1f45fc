#pragma once
#include "engine/layout/Canvas.h"
#include "engine/layout/Image.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "ui/touch/YmInputController.h"
#include "ui/words/YmUILangText.h"

// The screen between two scenes: a dish, a bar and a tip. One serves the whole run.
//     auto [scene, hide] = co_await SceneLoading::LoadAssetAsync(key, [] { /* nothing is seen any more */ });
//     if (scene) scene->Instantiate();
//     hide();
class SceneLoading final : public Component, public EscapeBlocker {
    COMPONENT(SceneLoading)
public:
    using Step = std::function<void()>;
    struct Loaded {
        Ref<Template> scene; // none without a key, or when the load failed
        Step hide;           // ends this showing, and no later one; the event 加载主场景Loading移除 follows
    };

    static Task<Loaded> LoadAssetAsync(std::string resKey, Step preLoadAction = {});
    static Task<Ref<SceneLoading>> Load(); // none when there is no template
    static SceneLoading* Shown();          // none while it is off

    Task<> ShowAsync(); // without a load; ends when nothing else is seen
    Task<> HideAsync(); // at short notice, and without the event
    Task<> Hide();      // the bar runs full first
    bool Leaves() const { return m_Leaves; }
    void StepBehindDialogs(); // until the next showing: for a question while there is no scene
    void SetTargetProgress(float progress) { m_targetPercent = progress; }

    void Describe(Fields& f) override;
    void Awake() override;
    void Update() override;

private:
    struct LoadingImage {
        Ref<Picture> m_image, m_background;
        Colour m_Paper1Color, m_Paper2Color;
        void Describe(Fields& f);
    };

    // ---- authored
    Ref<Image> m_BackgroundImage, m_BackgroundImagePaper1, m_BackgroundImagePaper2, m_BackgroundImageIcon;
    std::vector<LoadingImage> m_BackgroundSprite;
    std::vector<Ref<Node>> m_LoadComponents; // come a moment late, and go first
    Ref<Text> m_TextProgress;
    Ref<Node> m_ProgressImage, m_ProgressCircle, m_ProgressCircleParent, m_RoorAnimatorObject;
    int m_ProgressImage_Min = 98, m_ProgressImage_Max = 590;
    Ref<YmUILangText> m_TipsText;
    Ref<Canvas> m_CurrentCanvas;

    // ---- at work
    int m_Showing = 0; // counts them: a wait that belongs to an earlier one does nothing
    bool m_Leaves = false;
    float m_Percent = 0, m_targetPercent = 0;
    float mStartLoadingTick = 0; // until the bar moves
    float m_NextNewCircle = 1;
    double m_NextRandomBackgroundTime = 0;
    int m_BackgroundIndex = 0;
    bool showProgressBar = false;

    Task<Step> StartLoading();
    void Begin(int barDelay);
    void RandomBackground();
    void PlayAnimation();
    void ShowTip();
    Task<> OnShowProgressBar(int delay);
    void ShowLoadComponents(bool show);
    void SetProgress(float progress);
    Task<bool> StillShowingAfter(int milliseconds);
    Task<bool> FadeOut();
};
