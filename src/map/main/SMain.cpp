/*
 * Brings the map up in two stages. GameStart awaits the building of the world, places the camera
 * and subscribes to the event that reports the loading screen's removal. The handler of that event
 * unsubscribes, allows the exit time to be saved and hands over to the main UI.
 */
#include "app/scenes/MainScene.h"
#include "economy/bar/CurrencyBar.h"
#include "engine/frame/Frame.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "map/main/MapMainUI.h"
#include "map/world/GameMapScene.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// The root of the map's scene: it builds the world behind the loading screen, and starts the main process once that is gone.
class SMain final : public Component, public Bound, public MainScene {
    COMPONENT(SMain)
public:
    Task<> GameStart(int worldId) override {
        Ref<GameMapScene> map(GetNode()->FindIn<GameMapScene>(Search::All));
        if (!map) co_return YmDebug::LogError("GameStart: there is no GameMapScene");
        // A worldId of 0 stands for the current world of MapDataManager.
        co_await map->InitMapScene(worldId ? worldId : MapDataManager::Instance().CurrentMapWorldConfig()->world_id);
        // The scene can be gone by the time the await returns, so m_MainUI must not be touched
        // before this check.
        if (!Alive()) co_return;
        if (!map->CurrentWorldConfig()) {
            Frame::Quit(1); // the log says what is missing
            co_return;
        }
        m_MainUI->PlaceCamera();
        WaitLoadingRemoved();
    }

    void ListenToEscape() override {
        if (auto* map = GetNode()->FindIn<GameMapScene>()) YmInputController::AddEscapeListener(*map);
    }

    void Awake() override { Bind(*GetNode()); }

private:
    Child<MapMainUI> m_MainUI{this, "MapMainUI"};

    void WaitLoadingRemoved() {
        if (auto* bar = CurrencyBar::Instance()) bar->StopThewUpdateAndAdjustThew();
        YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除), this,
                                                     &SMain::OnLoadingToMapRemoved);
    }

    void OnLoadingToMapRemoved(int eventID) {
        // Unsubscribing first makes the handler run once for its subscription; a later removal of
        // a loading screen doesn't start the main process again.
        YmEventDispatcher::Instance().RemoveEventAction(eventID, this, &SMain::OnLoadingToMapRemoved);
        YmSaveManager::Instance().CanUpdateExitTime = true;
        m_MainUI->ShowMainUIAndCheckMainProcess();
    }
};

} // namespace
