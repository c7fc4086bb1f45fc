// GameMapScene: the lessons that point at something on the map.
#include "config/game/CD2_1_Guide.h"
#include "engine/scene/Scene.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "ui/dialogs/TouchBlock.h"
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
    if (CurrentWorldConfig()->world_id != 1 || !button || !ScreenLessons::Due(WorldButton)) return std::nullopt;
    return Guide{WorldButton, button->GetNode(), Guide::InSight, [] { WorldChoosePage::Show().Forget(); }};
}

// The first that is due and has something to point at.
std::optional<GameMapScene::Guide> GameMapScene::DueGuide() {
    MapWorld& world = *CurrentWorldConfig();
    if (world.world_id != 1) return std::nullopt;
    auto isWon = [](int kitchen, int level) { return MapDataManager::Instance().GetLevelStarNum(1, kitchen, level) > 0; };
    auto onLevel = [](int step, Ref<MapLevelItem> item) {
        return Guide{step, item->GetNode(), Guide::FarOnMap, [item] { item->SimulatedTouch(); }};
    };

    if (auto guide = WorldButtonGuide(); guide && world.IsAllStageAwardObtained() && world.IsWorldComplete()) return guide;

    if (MapStage* stage = _stageGiftBox ? _stageGiftBox->StageConfig() : nullptr; stage && stage->id == 1 && !stage->IsAwardObtained() &&
                                                                                  world.GetCurrentKeyCount() >= stage->key_count &&
                                                                                  ScreenLessons::Due(FirstBox))
        return Guide{FirstBox, _stageGiftBox->GetNode(), Guide::FarOnMap, [box = _stageGiftBox] { box->SimulatedTouch(); }};

    if (MapLevelItem* item = GetMapLevelItemByLv(11); item && isWon(1, 11) && ScreenLessons::Due(SecondStar))
        return onLevel(SecondStar, item);

    if (MapKitchen* kitchen = world.GetKitchenCfg(2); kitchen && ScreenLessons::Due(PinkLevel))
        if (MapLevelItem* item = ItemOf(kitchen->GetPinkLevel())) return onLevel(PinkLevel, item);

    Node* avatar = m_Interface ? m_Interface->Find("content/Avatar") : nullptr;
    if (Ref<YmUIButton> button = avatar && avatar->ActiveInTree() ? avatar->Get<YmUIButton>() : nullptr;
        button && isWon(2, 15) && ScreenLessons::Due(AvatarPopup))
        return Guide{AvatarButton, avatar, Guide::InSight, [button] { button->SimTouched(); }};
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
    const bool followed = co_await ScreenLessons::Teach(guide.step, {guide.target});
    if (followed && guide.target) guide.then();
}
