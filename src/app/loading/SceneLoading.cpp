/*
 * Covers the change between scenes with one screen that is loaded once and kept. LoadAssetAsync
 * brings the screen up, loads the scene and returns a hide step, which the caller must run when
 * the scene is ready; ShowAsync and HideAsync only cover and uncover. Each showing begins in Begin
 * and gets a number from m_Showing. Whatever waits compares that number afterwards, so leftovers
 * of an earlier showing can't hide or change a later one. Meanwhile Update moves the bar towards
 * m_targetPercent.
 */
#include "app/loading/SceneLoading.h"

#include "engine/core/Random.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Fields.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/BalanceBar.h"
#include "ui/words/TextId.h"
#include "userdata/saves/CloudSave.h"

namespace {
const AssetKey screenTemplate("Assets/Kitchen/UI_Pub/Prefab/SceneLoading.prefab");
const TextId m_TipsLanguageIdList[] = {TextId{9100107}, TextId{9100108}, TextId{9100109}, TextId{9100110}, TextId{9100111},
                                       TextId{9100112}, TextId{9100114}, TextId{9100115}, TextId{9100116}, TextId{9100117},
                                       TextId{9100118}, TextId{9100119}, TextId{9100120}, TextId{9100121}, TextId{9100122},
                                       TextId{9100123}, TextId{9100124}, TextId{9100125}};
const TextId Percent{9600006};
constexpr int OverEverything = 999, BehindDialogs = 48;
constexpr int FadeMilliseconds = 250;
// In milliseconds.
constexpr int BarDelay = 500, CoverBarDelay = 1000; // a mere cover is mostly gone by then, and its bar would only flash
constexpr float SameBackgroundSeconds = 10, CircleSeconds = 0.7f, CircleLife = 5;

Ref<SceneLoading>& TheScreen() { return Instances::Of<Ref<SceneLoading>>(); }
void TellItIsGone() { YmEventDispatcher::Instance().DoEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除)); }
} // namespace

void SceneLoading::LoadingImage::Describe(Fields& f) {
    f("image", &m_image), f("background", &m_background), f("paper1", &m_Paper1Color), f("paper2", &m_Paper2Color);
}
void SceneLoading::Describe(Fields& f) {
    f("background", &m_BackgroundImage), f("paper1", &m_BackgroundImagePaper1), f("paper2", &m_BackgroundImagePaper2);
    f("icon", &m_BackgroundImageIcon), f("look", &m_BackgroundSprite), f("loadComponents", &m_LoadComponents);
    f("text", &m_TextProgress), f("bar", &m_ProgressImage), f("barMin", &m_ProgressImage_Min), f("barMax", &m_ProgressImage_Max);
    f("circle", &m_ProgressCircle), f("circles", &m_ProgressCircleParent), f("root", &m_RoorAnimatorObject);
    f("tips", &m_TipsText), f("canvas", &m_CurrentCanvas);
}

void SceneLoading::Awake() { BalanceBar::ShowNothing(); }

Task<Ref<SceneLoading>> SceneLoading::Load() {
    if (TheScreen()) co_return TheScreen();
    Ref<Template> loaded = co_await YmGameResManager::LoadPrefab(screenTemplate);
    // Asked again after the wait, since another Load may have made the screen meanwhile; a second
    // one would lie over it for good.
    if (loaded && !TheScreen()) {
        Node* node = loaded->Instantiate();
        node->SetName("SceneLoading");
        node->SetKept(true);
        TheScreen() = Ref<SceneLoading>(node->Get<SceneLoading>());
    }
    co_return TheScreen();
}

SceneLoading* SceneLoading::Shown() { return TheScreen() && TheScreen()->Running() ? TheScreen().Get() : nullptr; }

// ---------------------------------------------------------------- coming

Task<SceneLoading::Loaded> SceneLoading::LoadAssetAsync(std::string resKey, Step preLoadAction) {
    YmInputController::ClearAllListener();
    // This hide step still sends the event, at the frame's end, so those who wait for it aren't
    // left waiting.
    Loaded loaded{.scene = nullptr, .hide = [] { Frame::AtEnd(TellItIsGone); }}; // without a screen the game goes on all the same
    if (Ref<SceneLoading> screen = co_await Load()) loaded.hide = co_await screen->StartLoading();
    // Runs once the screen has come, so what it changes happens behind the cover. With an empty
    // resKey it is all that happens, and scene stays null.
    if (preLoadAction) preLoadAction();
    if (!resKey.empty()) loaded.scene = co_await YmGameResManager::LoadPrefab(resKey);
    co_return loaded;
}

Task<SceneLoading::Step> SceneLoading::StartLoading() {
    Begin(BarDelay);
    // Bound to this showing: taken at number 3, it does nothing once Begin has made it 4. The Ref
    // covers a screen that was destroyed.
    Step hide = [screen = Ref<SceneLoading>(this), showing = m_Showing] {
        if (screen && screen->m_Showing == showing) screen->Hide().Forget();
    };
    co_await Milliseconds(100);
    CloudSave::Commit();
    GetNode()->Get<Animator>()->SetTrigger("Show");
    co_await Milliseconds(100);
    // Begin set a whole second as a reserve; now that the screen is up, the bar starts 0.1 seconds
    // later, about 0.3 seconds after Begin.
    mStartLoadingTick = 0.1f;
    co_return hide;
}

Task<> SceneLoading::ShowAsync() {
    Begin(CoverBarDelay);
    co_await Milliseconds(100);
    GetNode()->Get<Animator>()->SetTrigger("Show");
    co_await Milliseconds(400);
    mStartLoadingTick = 0.1f;
}

void SceneLoading::Begin(int barDelay) {
    // Must be read before the lines below change the state. A screen that already covers
    // everything starts the animation at its end, so the old scene doesn't shine through again; a
    // leaving or hidden one starts from 0.
    bool covered = Running() && !m_Leaves;
    ++m_Showing;
    m_Leaves = false;
    m_CurrentCanvas->m_SortingOrder = OverEverything;
    GetNode()->SetActive(true);
    auto* animator = GetNode()->Get<Animator>();
    // A Leave left over from a broken-off fade would otherwise send the new showing away.
    animator->ResetTrigger("Leave");
    animator->Play("covers", covered ? 1 : 0);
    m_RoorAnimatorObject->SetScale(0);
    YmGameObjectExtensions::RemoveChildren(*m_ProgressCircleParent);
    RandomBackground();
    PlayAnimation();
    ShowTip();
    SetProgress(m_targetPercent = 0);
    mStartLoadingTick = 1;
    OnShowProgressBar(barDelay).Forget();
}

void SceneLoading::RandomBackground() {
    if (m_BackgroundSprite.empty()) return;
    // Showings within 10 seconds of the last draw keep their look, so loads in quick succession
    // don't flicker between pictures.
    if (Time::RealSeconds() >= m_NextRandomBackgroundTime) {
        m_BackgroundIndex = Random::Shared().Range(0, int(m_BackgroundSprite.size()));
        m_NextRandomBackgroundTime = Time::RealSeconds() + SameBackgroundSeconds;
    }
    const LoadingImage& look = m_BackgroundSprite[m_BackgroundIndex];
    m_BackgroundImageIcon->m_Picture = look.m_image;
    m_BackgroundImage->m_Picture = look.m_background;
    m_BackgroundImagePaper1->m_Colour = look.m_Paper1Color;
    m_BackgroundImagePaper2->m_Colour = look.m_Paper2Color;
}

void SceneLoading::PlayAnimation() {
    if (auto* paper = m_BackgroundImagePaper1->GetNode()->Get<Animator>()) paper->Play("paper1loading");
    if (auto* paper = m_BackgroundImagePaper2->GetNode()->Get<Animator>()) paper->Play("paper2loading");
}

void SceneLoading::ShowTip() {
    const TextId& tip = m_TipsLanguageIdList[Random::Shared().Range(0, int(std::size(m_TipsLanguageIdList)))];
    // A tip without words in the current language hides its node.
    m_TipsText->OnSetLanCfgId(tip);
    m_TipsText->GetNode()->SetActive(!tip().empty());
}

Task<> SceneLoading::OnShowProgressBar(int delay) {
    ShowLoadComponents(false);
    showProgressBar = true;
    // Both conditions count: a new showing has its own wait, and StepBehindDialogs or FadeOut may
    // have cancelled the bar during this one.
    if (co_await StillShowingAfter(delay) && showProgressBar) ShowLoadComponents(true);
}

void SceneLoading::ShowLoadComponents(bool show) {
    for (auto& node : m_LoadComponents)
        if (node) node->SetActive(show);
}

void SceneLoading::StepBehindDialogs() {
    // Holds until the next Begin, which puts the screen over everything again.
    m_CurrentCanvas->m_SortingOrder = BehindDialogs;
    ShowLoadComponents(showProgressBar = false);
}

// ---------------------------------------------------------------- staying

void SceneLoading::Update() {
    float dt = Time::Delta();
    // With a new circle every 0.7 seconds and a life of 5 seconds, about seven are seen at a time.
    if ((m_NextNewCircle += dt) > CircleSeconds) {
        m_NextNewCircle = 0;
        Node* circle = Copy(*m_ProgressCircle, m_ProgressCircleParent.Get());
        circle->SetPosition(glm::vec2(0));
        circle->SetActive(true);
        circle->Destroy(CircleLife);
    }
    if (mStartLoadingTick > 0) {
        mStartLoadingTick -= dt;
        return;
    }
    // A tenth per second: after 3 seconds the target is 0.3, and it would need 10 to fill by
    // itself.
    m_targetPercent = std::min(m_targetPercent + 0.1f * dt, 1.f); // it creeps on while the load runs
    float pull = m_Leaves ? 5 : 2;                                // it is full before the screen fades
    // Moves by a share of the gap, at least 0.01 a frame and never past the target. While leaving,
    // at 0.5 with target 1 and dt 0.02, the step is 0.5 * 0.02 * 5 = 0.05. Without the least step
    // the bar would only creep ever closer to its target.
    if (m_Percent < m_targetPercent)
        SetProgress(std::min(m_Percent + std::max((m_targetPercent - m_Percent) * dt * pull, 0.01f), m_targetPercent));
}

void SceneLoading::SetProgress(float progress) {
    m_Percent = progress;
    // Cut, not rounded: 0.999 shows 99, so 100 appears only when the bar is full.
    m_TextProgress->SetText(Percent(int(progress * 100)));
    m_ProgressImage->SetSize({std::lerp(float(m_ProgressImage_Min), float(m_ProgressImage_Max), progress), m_ProgressImage->Size().y});
}

// ---------------------------------------------------------------- going

Task<> SceneLoading::Hide() {
    // A second call returns at once, also while HideAsync is fading; only the first one carries
    // the departure through.
    if (std::exchange(m_Leaves, true)) co_return;
    SetTargetProgress(1);
    // 750 milliseconds for the bar to fill and 250 for the fade make a second in all. If a new
    // showing begins in between, this departure ends without the event.
    if (!co_await StillShowingAfter(1000 - FadeMilliseconds)) co_return;
    if (co_await FadeOut()) TellItIsGone();
}

Task<> SceneLoading::HideAsync() {
    if (std::exchange(m_Leaves, true)) co_return;
    // Fills the bar in one step and fades without the 750 milliseconds of Hide; it sends no event.
    SetProgress(m_targetPercent = 1);
    co_await FadeOut();
}

Task<bool> SceneLoading::FadeOut() {
    // Keeps a bar whose delay is still running from appearing during the fade.
    showProgressBar = false;
    GetNode()->Get<Animator>()->SetTrigger("Leave");
    if (!co_await StillShowingAfter(FadeMilliseconds)) co_return false;
    // Reached only if no new showing began during the fade; otherwise this would switch off the
    // screen that has just come back.
    GetNode()->SetActive(false);
    co_return true;
}

Task<bool> SceneLoading::StillShowingAfter(int milliseconds) {
    // Noted before the wait; Begin raises m_Showing, so a difference afterwards means that the
    // caller's showing is over.
    int showing = m_Showing;
    co_await Milliseconds(milliseconds);
    co_await Until([] { return !Lifecycle::Paused(); }); // below an ad nobody would see what the new scene begins with
    co_return showing == m_Showing&& Alive();
}
