// GameMapScene: the lessons that point at something on the map.
#include "config/game/CD2_1_Guide.h"
#include "engine/frame/Answer.h"
#include "engine/scene/Scene.h"
#include "map/camera/SceneCameraController.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "map/world/TouchBlock.h"
#include "ui/dialogs/YmUIRootObject.h"
#include "ui/ScreenLessons.h"
#include "userdata/map/MapDataManager.h"

namespace {
using Step = Enum_CD2_1_Guide_gt;
constexpr int WorldButton = int(Step::_910_点击世界按钮), FirstBox = int(Step::_120_引导点击宝箱),
              SecondStar = int(Step::_360_点击地图页面第11关的关卡按钮), PinkLevel = int(Step::_630_点击地图上餐厅2首次出现粉色关卡),
              AvatarButton = int(Step::_600_提示点击头像), AvatarPopup = int(Step::_610_介绍头像功能);
} // namespace

std::optional<GameMapScene::Guide> GameMapScene::WorldButtonGuide() {
    auto* button = Scene::Find<ButtonToChoosePage>();
    if (_currentWorldConfig->world_id != 1 || !button || !ScreenLessons::Due(WorldButton)) return std::nullopt;
    return Guide{WorldButton, button->GetNode(), Guide::Interface, [] { WorldChoosePage::Show().Forget(); }};
}

// The first that is due and has something to point at.
std::optional<GameMapScene::Guide> GameMapScene::DueGuide() {
    MapWorld& world = *_currentWorldConfig;
    if (world.world_id != 1) return std::nullopt;
    auto isWon = [](int kitchen, int level) { return MapDataManager::Instance().GetLevelStarNum(1, kitchen, level) > 0; };
    auto onLevel = [](int step, Ref<MapLevelItem> item) {
        return Guide{step, item->GetNode(), Guide::FarOnMap, [item] { item->SimulatedTouch(); }};
    };

    if (auto guide = WorldButtonGuide(); guide && world.IsAllStageAwardObtained() && world.IsWorldComplete()) return guide;

    if (MapStage* stage = _stageGiftBox ? _stageGiftBox->StageConfig() : nullptr; stage && stage->id == 1 && !stage->IsAwardObtained() &&
                                                                                  world.GetCurrentKeyCount() >= stage->key_count &&
                                                                                  ScreenLessons::Due(FirstBox))
        return Guide{FirstBox, _stageGiftBox->GetNode(), Guide::Map, [box = _stageGiftBox] { box->SimulatedTouch(); }};

    if (MapLevelItem* item = GetMapLevelItemByLv(11); item && isWon(1, 11) && ScreenLessons::Due(SecondStar))
        return onLevel(SecondStar, item);

    if (MapKitchen* kitchen = world.GetKitchenCfg(2); kitchen && ScreenLessons::Due(PinkLevel))
        if (MapLevelItem* item = ItemOf(kitchen->GetPinkLevel())) return onLevel(PinkLevel, item);

    Node* avatar = m_Interface ? m_Interface->Find("content/Avatar") : nullptr;
    if (Ref<YmUIButton> button = avatar && avatar->ActiveInTree() ? avatar->Get<YmUIButton>() : nullptr;
        button && isWon(2, 15) && ScreenLessons::Due(AvatarPopup))
        return Guide{AvatarButton, avatar, Guide::Interface, [button] { button->SimTouched(); }};
    return std::nullopt;
}

Task<> GameMapScene::ShowUserGuide() {
    if (std::optional<Guide> guide = DueGuide()) co_await Teach(*guide);
}

Task<> GameMapScene::Teach(Guide guide) {
    if (guide.lies == Guide::FarOnMap) {
        TouchBlock block;
        Locate(*guide.target, false);
        co_await EndOfFrame();
    }
    Ref<Node> reference = guide.lies == Guide::Interface ? nullptr : CreateReferenceUINode(*guide.target);
    co_await Answer("a lesson on the map",
                    [&](auto done) { ScreenLessons::PointAt(guide.step, {reference ? reference : guide.target}, done); });
    if (reference) reference->Destroy();
    if (guide.target) guide.then();
}

Node* GameMapScene::CreateReferenceUINode(const Node& worldNode) {
    glm::vec2 onScreen = SceneCameraController::Instance()->CachedCamera()->ToScreen(worldNode.WorldPosition());
    Node* reference = Node::New("guideNode_" + worldNode.Name(), m_Interface.Get());
    reference->SetWorldPosition(YmUIRootObject::Instance().GetCamera().ToWorld(onScreen));
    return reference;
}
