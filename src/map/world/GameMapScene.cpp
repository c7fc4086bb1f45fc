#include "map/world/GameMapScene.h"

#include "app/scenes/SceneLoader.h"
#include "economy/calendar/PopupManager.h"
#include "engine/frame/Frame.h"
#include "engine/scene/Scene.h"
#include "foundation/core/YmDebug.h"
#include "foundation/core/YmEventDispatcher.h"
#include "foundation/scene/YmGameObject.h"
#include "foundation/tables/Enum_CD0_GConfig.h"
#include "foundation/tables/YmAsyncLoader.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "map/camera/MapBackground.h"
#include "map/dialogs/MapNewWorld.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/dialogs/WorldUnlockDialog.h"
#include "map/world/MapKitchenItem.h"
#include "map/world/MapLevelFontManager.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/MessageTips.h"
#include "ui/sound/YmBackgroundMusic.h"
#include "ui/words/TextId.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

namespace {

const AssetKey worldTemplate("Assets/Kitchen/GameMap/world_{0}/Prefabs/world.prefab", "world");
const TextId Quit{9301015}, QuitQuestion{9301020}, Cancel{9200024};

// By the numbers that their nodes are called like.
template <class T>
std::map<int, Ref<T>> Index(const Node& world) {
    std::map<int, Ref<T>> index;
    for (T* item : world.FindAllIn<T>(Search::BelowStart))
        if (std::optional<int> number = ReadNumber(item->GetNode()->Name()); !number || !index.emplace(*number, item).second)
            YmDebug::LogError("{} must be called like a number of its own", item->Label());
    return index;
}

Node* Required(const Node& world, std::string_view name) {
    Node* node = world.Find(name);
    if (!node) YmDebug::LogError("the world has no node \"{}\"", name);
    return node;
}

} // namespace

GameMapScene* GameMapScene::Instance() { return Scene::Find<GameMapScene>(); }
MapWorld* GameMapScene::CurrentWorldConfig() const {
    return _cacheLevelItems.empty() ? nullptr : MapDataManager::Instance().CurrentMapWorldConfig();
}
MapNewWorld* GameMapScene::NewWorldBtn() const { return _newWorldBtn.Get(); }
MapStageGiftBox* GameMapScene::StageGiftBox() const { return _stageGiftBox.Get(); }

MapLevelItem* GameMapScene::GetMapLevelItemByLv(int level) const { return FindRow(_cacheLevelItems, level).Get(); }
MapLevelItem* GameMapScene::ItemOf(const MapLevel* level) const { return level ? GetMapLevelItemByLv(level->level) : nullptr; }
MapLevelItem* GameMapScene::ItemWithFlyingKey() const {
    return GetMapLevelItemByLv(GUserMapData::Instance().GetCurrentKeyAnimationLevelRecord());
}

// By its first level: they are numbered through the whole game.
bool GameMapScene::Shows(int worldId) const {
    MapWorld* world = MapDataManager::Instance().GetMapCachedWorldInfo(worldId);
    return world && ItemOf(world->GetLevelCfg(1, 1));
}

void GameMapScene::Awake() {
    Bind(*GetNode());
    YmEventDispatcher::Instance().AddEventAction(int(Enum_CD0_GConfig_event::更新地图悬窗数据), this, &GameMapScene::OnEventsChanged);
}
void GameMapScene::Describe(Fields& f) { f("interface", &m_Interface); }
void GameMapScene::OnEnable() { Service<PlayNext>::Set(this); }
void GameMapScene::OnDisable() {
    if (Service<PlayNext>::Get() == this) Service<PlayNext>::Set(nullptr);
}
void GameMapScene::OnDestroy() { PopupManager::Instance().ClearAllPopup(); }

// ---------------------------------------------------------------- building

Task<bool> GameMapScene::InitMapScene(int worldId) {
    if (Shows(worldId)) {
        PlayMusic();
        RefresMapScene(false);
        co_return true;
    }
    co_await MapLevelFontManager::Instance().CacheFontMaterial();
    MapWorld* world = co_await MapDataManager::Instance().GetMapWorldInfo(worldId);
    if (!world) co_return false;
    Ref<Template> prefab = co_await YmAsyncLoader::LoadAssetAsync<Template>(*Format(worldTemplate, worldId));
    if (!prefab) YmDebug::LogError("地图资源不存在！");
    if (!prefab || !Alive()) co_return false;

    for (const MapWorld& other : MapDataManager::Instance().WorldConfigs())
        if (Shows(other.world_id)) Assets::Release(fmt::format("Assets/Kitchen/GameMap/world_{}/", other.world_id));
    Build(*world, *prefab);
    YmDebug::Log("地图资源加载完成！");
    co_return true;
}

void GameMapScene::Build(MapWorld& world, const Template& prefab) {
    YmGameObjectExtensions::RemoveChildren(*_worldContent);
    MapDataManager::Instance().SetCurrentMapWorldConfig(world);

    const Node& root = *prefab.Instantiate(_worldContent);
    _cacheLevelItems = Index<MapLevelItem>(root);
    _cacheKitchenItems = Index<MapKitchenItem>(root);
    _cacheKitchenPositions = Index<MapKitchenUnlockPosition>(root);
    _lastStageGiftBoxPosition = Required(root, "lastStageGiftBoxPosition");
    _levelTipArrow = root.Find("arrowNode");
    Node *boat = Required(root, "new_world"), *box = Required(root, "stageGift");
    _newWorldBtn = boat ? boat->Get<MapNewWorld>() : nullptr;
    _stageGiftBox = box ? box->Get<MapStageGiftBox>() : nullptr;
    if (_newWorldBtn) _newWorldBtn->SetOnClickCallback([this] { OnNewWorldBtnClicked(); });
    if (auto* scenery = root.FindIn<SBackground>()) scenery->Start(); // the camera may be placed before the first frame
    RefresMapScene(true);
}

void GameMapScene::PlayMusic() {
    if (auto* music = GetNode()->FindIn<YmBackgroundMusic>()) music->Play();
}

// ---------------------------------------------------------------- refreshing

void GameMapScene::RefresMapScene(bool refreshStageBox) {
    CurrentWorldConfig()->AdjustCurrentKeyCount();
    for (auto& [number, item] : _cacheLevelItems) {
        item->ClearAnimation();
        item->GetNode()->SetActive(false);
    }
    UpdateWorld();
    UpdateLevelTipArrow();
    UpdateSpecialLevels();
    if (refreshStageBox) UpdateStageGiftBox();
}

void GameMapScene::OnProgressRewritten() {
    if (const int world = CurrentWorldConfig()->world_id; !Shows(world)) GotoWorldWorld(world);
    else RefresMapScene(true);
}

void GameMapScene::OnEventsChanged(int) {
    if (CurrentWorldConfig() && Running()) UpdateSpecialLevels();
}

void GameMapScene::UpdateWorld() {
    for (const MapKitchen& kitchen : CurrentWorldConfig()->KitchenConfigs) {
        if (kitchen.IsUnlocked()) UpdateKitchen(kitchen);
        if (auto item = FindRow(_cacheKitchenItems, kitchen.kitchen)) item->SetKitchenConfig(kitchen);
    }
}

void GameMapScene::UpdateKitchen(const MapKitchen& kitchen) {
    for (const MapStage& stage : kitchen.StageConfigs)
        if (stage.IsUnlocked()) UpdateStage(stage, false);
}

void GameMapScene::UpdateStage(const MapStage& stage, bool needAnimation) {
    if (!MapDataManager::Instance().IsKitchenOpened(stage.WorldId, stage.kitchen_id)) return;
    for (MapLevel* level : stage.LevelConfigs) {
        MapLevelItem* item = ItemOf(level);
        if (!item) continue;
        item->GetNode()->SetActive(true);
        item->SetLevelConfig(*level);
        if (needAnimation) level == stage.GetLevel(0) ? item->ShowJumpAnimation() : item->ShowScaleAnimation();
    }
    UpdateLevelTipArrow();
}

// The chef points at the level to play, until the player knows the way.
void GameMapScene::UpdateLevelTipArrow() {
    constexpr int lastLevelWithArrow = 5;
    if (!_levelTipArrow) return;
    MapDataManager& data = MapDataManager::Instance();
    MapLevel* level =
        data.IsAfterLatestLevel(1, 1, lastLevelWithArrow + 1) ? CurrentWorldConfig()->GetLevelCfg(1, data.GetLatestLevel()) : nullptr;
    MapLevelItem* item = level && level->GetCurrentStarNum() == 0 ? ItemOf(level) : nullptr;
    _levelTipArrow->SetActive(item);
    if (item) _levelTipArrow->SetWorldPosition(glm::vec2(item->GetNode()->WorldPosition()));
}

void GameMapScene::UpdateSpecialLevels() {
    const MapLevel* blue = CurrentWorldConfig()->FindBlueLevel();
    const std::vector<MapLevel*> pink = CurrentWorldConfig()->GetPinkLevels(), flags = CurrentWorldConfig()->FindFlagLevels();
    for (auto& [number, item] : _cacheLevelItems) {
        item->SetIsBlueLevel(blue && blue->level == number);
        item->SetIsPinkLevel(std::ranges::count(pink, number, &MapLevel::level));
        item->SetIsFlagLevel(std::ranges::count(flags, number, &MapLevel::level));
    }
    if (MapLevelItem* item = ItemOf(blue)) item->UpdateView(); // its colour is that of the event
}

void GameMapScene::UpdateKitchenItems() {
    for (auto& [number, item] : _cacheKitchenItems) item->UpdateView();
}

void GameMapScene::UpdateStageGiftBox() {
    if (!_stageGiftBox) return;
    MapWorld& world = *CurrentWorldConfig();
    Node* place = nullptr;
    if (MapStage* stage = world.GetLatestUnlockedStage(); stage && !stage->IsAwardObtained()) {
        int keys = world.GetCurrentKeyCount() - world.GetTotalKeyCountBeforeStage(stage->id) - (ItemWithFlyingKey() ? 1 : 0);
        _stageGiftBox->SetData(*stage, std::max(0, keys), [this](MapStage& full) { OnStageUnlocked(full); });
        if (MapStage* next = world.GetNextLockedStage(); !next) place = _lastStageGiftBoxPosition.Get();
        else if (MapLevelItem* first = ItemOf(next->GetLevel(0))) place = first->GetNode();
    } else { // unseen, it still tells the camera where the road ends
        _stageGiftBox->GetNode()->SetActive(false);
        for (auto& [number, item] : _cacheLevelItems)
            if (item->GetNode()->ActiveSelf()) place = item->GetNode();
    }
    if (place) _stageGiftBox->GetNode()->SetWorldPosition(glm::vec2(place->WorldPosition()));
}

// ---------------------------------------------------------------- leaving

void GameMapScene::GotoWorldWorld(int worldId) { SceneLoader::Instance().ChangeWorld(worldId).Forget(); }

void GameMapScene::OnNewWorldBtnClicked() {
    if (!CurrentWorldConfig()->IsWorldComplete()) return WorldUnlockDialog::Show().Forget();
    AfterFinalStageGift([this] {
        MapWorld* next = MapDataManager::Instance().GetWorld(CurrentWorldConfig()->world_id + 1);
        if (next && next->IsWorldUnlocked()) GotoWorldWorld(next->world_id);
        else WorldChoosePage::Show().Forget();
    });
}

bool GameMapScene::OnEscapePressed() {
    if (YmGameConfigManager::Instance().IsAndroidCN()) YmBaseSDKManager::Instance().ExitApp();
    else
        CharacterMessageTips::ShowMessage(
            Quit, QuitQuestion, Quit, Cancel,
            [](bool quit) {
                if (quit) Frame::Quit();
            },
            true);
    return true;
}
