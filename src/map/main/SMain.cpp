#include "map/main/SMain.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/frame/Frame.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"

void SMain::GameStart(std::function<void()> complete, int worldId) {
    if (Ref<GameMapScene> map{GetNode()->FindIn<GameMapScene>(Search::All)})
        return BuildMap(map, std::move(complete), worldId ? worldId : MapDataManager::Instance().CurrentMapWorldConfig()->world_id)
            .Forget();
    if (complete) complete();
    YmDebug::LogError("GameStart: there is no GameMapScene");
}

void SMain::ListenToEscape() {
    if (auto* map = GetNode()->FindIn<GameMapScene>()) YmInputController::AddEscapeListener(*map);
}

Task<> SMain::BuildMap(Ref<GameMapScene> map, std::function<void()> complete, int worldId) {
    co_await map->InitMapScene(worldId);
    if (!Alive()) co_return;
    if (!map->CurrentWorldConfig()) {
        Frame::Quit(1); // the log says what is missing
        co_return;
    }
    m_MainUI->PlaceCamera();
    WaitLoadingRemoved();
    if (complete) complete();
}

void SMain::WaitLoadingRemoved() {
    if (auto* bar = CurrencyBar::Instance()) bar->StopThewUpdateAndAdjustThew();
    YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除), this, &SMain::OnLoadingToMapRemoved);
}

void SMain::OnLoadingToMapRemoved(int eventID) {
    YmEventDispatcher::Instance().RemoveEventAction(eventID, this, &SMain::OnLoadingToMapRemoved);
    YmSaveManager::Instance().CanUpdateExitTime = true;
    m_MainUI->ShowMainUIAndCheckMainProcess();
}
