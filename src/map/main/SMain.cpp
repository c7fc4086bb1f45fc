#include "map/main/SMain.h"

#include "economy/bar/CurrencyBar.h"
#include "engine/frame/Frame.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/YmSaveManager.h"

void SMain::ListenToEscape() {
    if (auto* map = GetNode()->FindIn<GameMapScene>()) YmInputController::AddEscapeListener(*map);
}

Task<> SMain::GameStart(int worldId) {
    Ref<GameMapScene> map(GetNode()->FindIn<GameMapScene>(Search::All));
    if (!map) co_return YmDebug::LogError("GameStart: there is no GameMapScene");
    co_await map->InitMapScene(worldId ? worldId : MapDataManager::Instance().CurrentMapWorldConfig()->world_id);
    if (!Alive()) co_return;
    if (!map->CurrentWorldConfig()) {
        Frame::Quit(1); // the log says what is missing
        co_return;
    }
    m_MainUI->PlaceCamera();
    WaitLoadingRemoved();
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
