/*
 * Moves the game between the map and the event scenes, one load at a time. BeginLoad raises
 * m_Loading, Load puts the old scene away behind a touch block, and the flag falls once the new
 * scene is built, just before the loading screen goes. The map is hidden rather than destroyed
 * where it can be, so that coming back from an event is short. An event scene that fails leads
 * back to the map, and a map that fails asks the player to try again or quit.
 */
#include "app/scenes/SceneLoader.h"

#include "app/scenes/MainScene.h"
#include "economy/calendar/PopupManager.h"
#include "engine/files/IdleAssets.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"
#include "foundation/core/Safely.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/messages/MessageTips.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {
constexpr double AssetsIdleFor = 12 * 3600; // a game that is never closed keeps no more than one that was started today
const AssetKey mainScene("Assets/Kitchen/GameMap/base/Prefabs/SceneMain.prefab");
const TextId Notice{9100053}, Ok{9100004}, Retry{9604003}, Quit{9301015}, NoMap{9604004}, NoEvent{9604005};
// Creates the loader at the start of the game, so that Service<SceneChange> is filled early.
const AtGameStart loader([] { SceneLoader::Instance(); });

Node* MapRoot() {
    auto found = std::ranges::find_if(Scene::Roots(), [](auto& root) { return root && root->template Get<MainScene>(); });
    return found == Scene::Roots().end() ? nullptr : found->Get();
}

void PutSceneAway(bool keepMap) {
    PopupManager::Instance().ClearAllPopup(); // first, or the next popup opens over what comes
    YmUIDialogManager::OnCloseAllDialog();
    Node* map = keepMap ? MapRoot() : nullptr;
    if (map) map->SetActive(false);
    // Walks over a copy, so the list may change while roots are destroyed. Without keepMap the
    // pointer is null and the map goes too.
    for (auto& root : std::vector(Scene::Roots()))
        if (root && !root->Kept() && root.Get() != map) root->Destroy();
    BalanceBar::ShowNothing(); // last: a restore's summary gives the bar back as it found it
    ReleaseIdleAssets(AssetsIdleFor);
}

Task<SceneLoading::Loaded> Load(std::string key, bool keepMap) {
    const TouchBlock block;
    co_return co_await SceneLoading::LoadAssetAsync(std::move(key), [keepMap] { PutSceneAway(keepMap); });
}

void TellEventsChanged() { YmEventDispatcher::Instance().DoEventAction(int(Enum_CD0_GConfig_event::更新地图悬窗数据)); }
} // namespace

SceneLoader::SceneLoader() : m_MainSceneKey(mainScene.Text()) { Service<SceneChange>::Set(this); }

void SceneLoader::BeginLoad() {
    m_Loading = true;
    YmKitchenSoundsManager::StopMusic();
    PopupManager::Instance().ClearAllPopup(); // none opens while the screen fades in
}

// ---------------------------------------------------------------- the map

Task<> SceneLoader::LoadingMainScene() {
    if (m_Loading) co_return;
    YmDebug::Log("加载主场景...");
    auto& map = MapDataManager::Instance();
    // The keys are adjusted only on the way back from a level that was won.
    if (map.CurrentUserFightResultData && map.CurrentUserFightResultData->success && map.CurrentMapWorldConfig())
        map.CurrentMapWorldConfig()->AdjustCurrentKeyCount();
    co_await LoadMap(true, 0);
}

Task<> SceneLoader::ReloadMainScene() {
    if (m_Loading) co_return;
    YmDebug::Log("重新加载主场景...");
    TellEventsChanged();
    co_await LoadMap(false, 0);
    YmDebug::Log("重新加载主场景...{}", "True"); // a load that fails is tried again
}

Task<> SceneLoader::ChangeWorld(int worldId) {
    if (!m_Loading) co_await LoadMap(true, worldId);
}

Task<> SceneLoader::LoadMap(bool keepOldOne, int worldId) {
    BeginLoad();
    SceneLoading::Loaded loaded;
    // The hidden map is used again if there is one. Otherwise, or for a reload, the template is
    // loaded afresh.
    if (keepOldOne && MapRoot()) loaded = co_await Load("", true);
    else loaded = co_await LoadMainTemplate();
    co_await BuildMap(std::move(loaded), worldId);
}

Task<SceneLoading::Loaded> SceneLoader::LoadMainTemplate() {
    while (true) {
        auto loaded = co_await Load(m_MainSceneKey, false);
        // A scene without the MainScene component counts as a failure, since BuildMap calls it
        // without a test.
        if (loaded.scene && loaded.scene->Root().Get<MainScene>()) co_return loaded;

        YmDebug::LogError("smain is null");
        // Otherwise the loading screen would cover the question below.
        if (auto* screen = SceneLoading::Shown()) screen->StepBehindDialogs();
        Completion<> again;
        // The copy of again in the callback shares its state with the one awaited here. After Quit
        // nothing sets it, so the loop doesn't go on.
        MessageTips::ShowMessage(Notice, NoMap, Retry, Quit, [again](bool retry) mutable {
            if (retry) again.Set();
            else Frame::Quit();
        });
        co_await again;
    }
}

Task<> SceneLoader::BuildMap(SceneLoading::Loaded loaded, int worldId) {
    m_Loading = true;
    const TouchBlock block;
    // Without a new template this is the map that PutSceneAway has hidden. The Ref notices if the
    // root is destroyed while GameStart runs, hence the test after it.
    Ref<Node> root(loaded.scene ? loaded.scene->Instantiate() : MapRoot());
    if (!loaded.scene) {
        root->SetActive(true);
        TellEventsChanged();
    }
    co_await Safely(root->Get<MainScene>()->GameStart(worldId));
    if (root) root->Get<MainScene>()->ListenToEscape();
    m_Loading = false;
    loaded.hide();
}

// ---------------------------------------------------------------- events

void SceneLoader::Enter(LevelType type) {
    const EventScene::Row* row = EventScene::Of(type);
    // LoadingMainScene tests m_Loading itself, so neither way starts a second load.
    if (!row) LoadingMainScene().Forget();
    else if (!m_Loading) LoadEventScene(*row).Forget();
}

// The row is held by reference throughout the load, so the EventScene that owns it must live that
// long.
Task<> SceneLoader::LoadEventScene(const EventScene::Row& row) {
    YmDebug::Log("{}", row.log);
    BeginLoad();
    auto [scene, hide] = co_await Load(row.key(), true);
    // A handler can't contain co_await, so the way back to the map is taken after the try block,
    // for a missing scene and for an exception alike.
    bool there = false;
    try {
        if (scene) {
            Node* root = scene->Instantiate();
            if (row.ready) co_await row.ready(*root);
            there = true;
        }
    } catch (const std::exception& error) { YmDebug::LogError("{}", error.what()); }
    // Must fall before LoadingMainScene, which would return at once otherwise.
    m_Loading = false;
    if (there) co_return hide();
    YmDebug::LogError("LoadAssetAsync Error:False");
    co_await LoadingMainScene();
    MessageTips::ShowMessage(Notice, NoEvent, Ok, 0);
}

// ---------------------------------------------------------------- levels

Task<> SceneLoader::ShowCover() {
    PopupManager::Instance().ClearAllPopup();
    if (auto* screen = SceneLoading::Shown(); screen && !screen->Leaves()) co_return; // after the film it is there already
    if (Ref<SceneLoading> screen = co_await SceneLoading::Load()) co_await screen->ShowAsync();
}

void SceneLoader::HideCover() {
    auto* screen = SceneLoading::Shown();
    // During a load the cover belongs to that load, which hides it when it is done.
    if (!screen || m_Loading) return;
    if (!YmUIDialogManager::IsAnyDialogShow()) YmUIDialogManager::SetMaskVisibility(false); // it lingers, with the old scene on it
    screen->HideAsync().Forget();
}

bool SceneLoader::Leave(LevelType type, Node*) {
    // Refuses before anything is touched if there is neither an event scene nor a map to go to.
    // True only means that there is such a place, as Enter doesn't wait for the load.
    if (!EventScene::Of(type) && !Assets::Exists(m_MainSceneKey)) return false;
    Enter(type);
    return true;
}
