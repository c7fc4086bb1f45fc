// GameMapScene: bringing the camera to where the player goes on.
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "foundation/core/YmEventDispatcher.h"
#include "map/camera/SceneCameraController.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "userdata/map/MapDataManager.h"

void GameMapScene::AdjustCameraPosition(glm::vec2 position) {
    SceneCameraController& camera = *SceneCameraController::Instance();
    camera.SetCameraPosition(camera.Clamp({position.x, 0})); // else it would be seen to spring back
    if (camera.Glides()) camera.MoveToLocation(position);    // or the glide would carry it off again
}

void GameMapScene::Locate(const Node& node, bool needAnimation) {
    if (needAnimation) SceneCameraController::Instance()->MoveToLocation(glm::vec2(node.WorldPosition()));
    else AdjustCameraPosition(node.WorldPosition());
}

void GameMapScene::LocateToStageGiftBox(bool needAnimation) {
    if (_stageGiftBox) Locate(*_stageGiftBox->GetNode(), needAnimation);
}

void GameMapScene::LocateToBlueLevel(bool needAnimation, bool openLevelPopup) {
    MapLevel* blue = CurrentWorldConfig()->FindBlueLevel();
    if (!blue) return LocateToStageGiftBox(needAnimation);
    MapLevelItem* item = ItemOf(blue);
    if (!item) return;
    Locate(*item->GetNode(), needAnimation);
    if (openLevelPopup) OpenBlueLevelPopup();
}

void GameMapScene::OpenBlueLevelPopup() {
    if (MapLevel* blue = CurrentWorldConfig()->FindBlueLevel()) MapLevelItem::OpenPopup(*blue); // none opens while a box stands on it
}

void GameMapScene::LocateToLatestPinkLevel() {
    std::vector<MapLevel*> pink = CurrentWorldConfig()->GetPinkLevels();
    if (pink.empty()) return LocateToBlueLevel(true, true);
    MapLevelItem* item = ItemOf(pink.back());
    if (!item) return;
    Locate(*item->GetNode(), false);
    MapLevelItem::OpenPopup(*pink.back());
}

void GameMapScene::GoToNextLevel(std::string_view) {
    PopupManager::Instance().ClearAllPopup();
    if (DueKitchen()) StartRoutine(CheckKitchenUnlockAnimation(Turn())); // which ends with its first level
    else LocateToBlueLevelOrStageGiftBox();
}

void GameMapScene::LocateToBlueLevelOrStageGiftBox() {
    if (PopupDataConfig* row = PopupManager::Instance().LeadingToPlay()) AfterFinalStageGift([row] { row->Entry().EnterPlay(*row); });
    else if (!LeaveForLatestWorld(&GameMapScene::LocateToBlueLevelAfterGotoWorld)) LocateToBlueLevel(false, true);
}

void GameMapScene::LocateToFlagLevel(bool needAnimation, bool openLevelPopup) {
    if (LeaveForLatestWorld(&GameMapScene::LocateToFlagLevelAfterGotoWorld)) return;
    if (CurrentWorldConfig()->FindBlueLevel()) return LocateToBlueLevel(needAnimation, true);
    std::vector<MapLevel*> flags = CurrentWorldConfig()->FindFlagLevels();
    MapLevelItem* item = flags.empty() ? nullptr : ItemOf(flags.front());
    if (!item) return;
    Locate(*item->GetNode(), needAnimation);
    if (openLevelPopup) MapLevelItem::OpenPopup(*flags.front());
}

// ---------------------------------------------------------------- from another world

bool GameMapScene::LeaveForLatestWorld(void (GameMapScene::*arrived)(int)) {
    const int latest = MapDataManager::Instance().GetLatestWorld();
    if (latest == CurrentWorldConfig()->world_id) return false;
    YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::加载主场景Loading移除), this, arrived);
    GotoWorldWorld(latest);
    return true;
}

void GameMapScene::LocateToBlueLevelAfterGotoWorld(int eventId) {
    YmEventDispatcher::Instance().RemoveEventAction(eventId, this, &GameMapScene::LocateToBlueLevelAfterGotoWorld);
    LocateToBlueLevel(false, true);
}

void GameMapScene::LocateToFlagLevelAfterGotoWorld(int eventId) {
    YmEventDispatcher::Instance().RemoveEventAction(eventId, this, &GameMapScene::LocateToFlagLevelAfterGotoWorld);
    if (CurrentWorldConfig()->world_id == MapDataManager::Instance().GetLatestWorld()) LocateToFlagLevel(false, true); // it may have failed
}
