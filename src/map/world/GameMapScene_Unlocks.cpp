// GameMapScene: keys fill the gift box, the box opens the next stage, and the last box of a kitchen opens the next one.
#include "config/rewards/DailyTaskConfig.h"
#include "economy/flights/YmIconAnimationHelper.h"
#include "economy/rewards/StageBox.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "foundation/core/YmDebug.h"
#include "level/control/LevelActivities.h"
#include "map/camera/SceneCameraController.h"
#include "map/dialogs/KitchenUnlockDialog.h"
#include "map/world/GameMapScene.h"
#include "map/world/KitchenUnlockAnimationNode.h"
#include "map/world/MapKitchenItem.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

namespace {

constexpr int KeyTask = int(Enum_DailyTaskConfig_TaskType::获得钥匙数量);
constexpr int LevelsOfAWorld = 120;
constexpr float PopSeconds = 0.8f; // new levels are seen to pop onto the road before a popup covers them

// The box flies from where it stands. When the player doesn't see that, it comes from the top of the screen.
YmGiftBoxRewardView::GiftBoxParam Flight(Ref<MapStageGiftBox> box) {
    YmGiftBoxRewardView::GiftBoxParam flight{.worldPosition = {0, 3.6f, 0}};
    if (box) {
        if (SceneCameraController::Instance()->CachedCamera()->View().Holds(box->GetNode()->WorldPosition())) flight = box->Gift().Param();
        flight.Sprite = box->GetGiftBoxSprite();
        flight.boxFlyEndCallback = [box] {
            if (box) box->GetNode()->SetActive(false);
        };
    }
    flight.Speed = 2;
    return flight;
}

} // namespace

Task<> GameMapScene::CheckKeyAnimation() {
    if (MapLevelItem* item = ItemWithFlyingKey(); item && _stageGiftBox) {
        UpdateStageGiftBox(); // with one key less
        const Node& slot = _stageGiftBox->GetKeyTranform();
        co_await YmIconAnimationHelper::ShowKeyFlyAnimation(_worldContent.Get(), item->KeyIcon->WorldPosition(), slot.WorldPosition(),
                                                            slot.Scale().x);
        YmKitchenSoundsManager::Play("key_mapbox.mp3");
        GUserMapData::Instance().UpdateCurrentKeyAnimationLevelRecord(0);
        if (auto* activities = Service<LevelActivities>::Get()) activities->CountTask(KeyTask, 1); // now, so that it counts once
    }
    UpdateStageGiftBox();
}

// ---------------------------------------------------------------- gift boxes

void GameMapScene::OnStageUnlocked(MapStage& stage) {
    StartRoutine(Go([this, &stage]() -> Task<> { co_await ShowStageGiftBoxUnlockAnimation(stage); }));
}

void GameMapScene::AfterFinalStageGift(std::function<void()> then) {
    StartRoutine(Go([this, then]() -> Task<> {
        if (co_await CheckFinalStageGift()) then();
    }));
}

Task<bool> GameMapScene::CheckFinalStageGift() {
    MapStage* stage = CurrentWorldConfig()->GetLatestUnlockedStage();
    if (!CurrentWorldConfig()->IsWorldComplete() || !stage || stage->IsAwardObtained()) co_return true;
    co_return co_await ShowStageGiftBoxUnlockAnimation(*stage);
}

Task<bool> GameMapScene::ShowStageGiftBoxUnlockAnimation(MapStage& stage) {
    Turn turn; // for the next level's popup
    MapStage* next = CurrentWorldConfig()->GetNextLockedStage();
    auto receipt = OpenStageBox(*CurrentWorldConfig(), stage);
    if (!receipt) co_return false;
    co_await YmGiftBoxRewardView::ShowReward(Flight(_stageGiftBox), *receipt);
    if (_stageGiftBox) _stageGiftBox->GetNode()->SetActive(false); // an empty one never took off

    if (!next) {
        UpdateStageGiftBox();
        std::optional<Guide> guide = WorldButtonGuide();
        if (guide) co_await Teach(*guide);
        co_return !guide;
    }
    const bool sameKitchen = next->kitchen_id == stage.kitchen_id;
    if (sameKitchen || !CurrentWorldConfig()->GetKitchenCfg(next->kitchen_id)->IsKitchenOpened()) co_await ShowNewStage(*next, turn);
    else co_await CheckKitchenUnlockAnimation(turn);
    co_return true;
}

Task<> GameMapScene::ShowNewStage(const MapStage& stage, Turn turn) {
    CurrentWorldConfig()->AdjustCurrentKeyCount();
    UpdateStage(stage, true);
    UpdateSpecialLevels();
    UpdateStageGiftBox();
    UpdateKitchenItems();

    MapLevelItem* first = ItemOf(stage.GetLevel(0));
    if (!first || !first->GetNode()->ActiveSelf() || first->LevelConfig()->level % LevelsOfAWorld == 1)
        co_return; // a new world is looked at first
    LocateToBlueLevel(true, false);
    co_await Seconds(PopSeconds);
    if (co_await turn.Comes()) OpenBlueLevelPopup();
}

// ---------------------------------------------------------------- kitchens

MapKitchen* GameMapScene::DueKitchen() const {
    MapStage* stage = CurrentWorldConfig()->GetLatestUnlockedStage();
    const bool earned = !CurrentWorldConfig()->GetLatestKitchen() || (stage && stage->IsAwardObtained());
    MapKitchen* kitchen = earned ? CurrentWorldConfig()->GetNextLockedKitchen() : nullptr;
    return kitchen && kitchen->IsKitchenOpened() ? kitchen : nullptr;
}

Task<> GameMapScene::CheckKitchenUnlockAnimation(Turn turn) {
    while (!co_await turn.Comes() && DueKitchen()) turn = Turn(); // Play on a popup ended it, but leads nowhere while this is due
    if (MapKitchen* kitchen = DueKitchen()) co_await OpenKitchen(*kitchen, turn);
}

// The kitchen's flag comes last: after a kill, the next start finds it due again, and the dialog pays only once.
Task<> GameMapScene::OpenKitchen(MapKitchen& kitchen, Turn turn) {
    if (auto position = FindRow(_cacheKitchenPositions, kitchen.kitchen)) {
        Locate(*position->GetNode(), true);
        co_await SceneCameraController::Instance()->Arrival();
    } else YmDebug::LogError("kitchen {} has no unlock position", kitchen.kitchen);
    co_await KitchenUnlockAnimationNode::ShowAnimation();
    co_await KitchenUnlockDialog::Show(&kitchen);

    if (MapStage* first = kitchen.GetStage(0)) first->Unlock();
    kitchen.Unlock();
    if (MapStage* stage = kitchen.GetLatestStage()) co_await ShowNewStage(*stage, turn);
}
