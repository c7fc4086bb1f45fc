#include "activities/foodtruck/DiningCarDataManager.h"
#include "activities/foodtruck/Ym_DiningCarFightManager.h"
#include "activities/scenes/SceneEvent.h"
#include "engine/core/Format.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/YmGameResManager.h"

namespace {

const AssetKey kitchenIcon("Assets/Kitchen/Act_DiningCar/map/Sprites/kitchen_icon/{0}.png", "1_1,1_2,1_3");

Ym_DiningCarFightManager& Kitchen() { return Ym_DiningCarFightManager::Instance(); }

// The Dining Car: five wins in a row, on a Sunday, for a box. A loss begins the run again.
class DiningCarEvent final : public SceneEvent {
public:
    DiningCarEvent()
        : SceneEvent({.name = "DiningCar",
                      .type = LevelType::DiningCar,
                      .kind = {.coin = "Assets/Kitchen/Act_Season/map/Sprites/coin_icon.png"},
                      .model = 3,
                      .card = "Assets/Kitchen/Act_DiningCar/map/Prefab/DiningCar.prefab",
                      .rules = "Assets/Kitchen/Act_DiningCar/map/Prefab/popup_diningCar_tips.prefab",
                      .complete = "Assets/Kitchen/Act_DiningCar/map/Prefab/popup_diningCar_complete.prefab",
                      .start = "Assets/Kitchen/Act_DiningCar/fight/Prefab/popup_level_DiningCar.prefab",
                      .lose = "Assets/Kitchen/Act_DiningCar/fight/Prefab/Lose_DiningCar.prefab",
                      .win = "Assets/Kitchen/Act_DiningCar/fight/Prefab/win_DiningCar.prefab",
                      .warning = "Assets/Kitchen/Act_DiningCar/fight/Prefab/popup_Quit_progress_DiningCar.prefab",
                      .panel = "Assets/Kitchen/Act_DiningCar/fight/Prefab/ConfirmProgress_DiningCar.prefab",
                      .warningOrder = 30,
                      .introduced = &DiningCar().m_Run.introduced,
                      .inLevel = &DiningCar().m_Run.inLevel,
                      .rulesKey = DiningCarDataManager::DiningCarActivityGuideKey,
                      .restarts = true,
                      .begins = "开始迷你餐车关卡：{1}-{2}-{3}[{4}]",
                      .noTables = "迷你餐车活动关卡配置错误,fc is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}",
                      .noRow = "迷你餐车关卡配置错误,cfg is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}"}) {}

private:
    int GetUserLevel() const override { return DiningCar().GetCurrentUserLevel() + 1; }
    bool HasProgressAtStake() const override { return GetUserLevel() > 1; }
    void OnSaveLoss() override { DiningCar().m_Run.won.Reset(); }
    std::vector<LevelAward> OnSaveWin() override {
        DiningCar().m_Run.won = GetUserLevel();
        return {};
    }
    void PayDueGifts() override {
        if (DiningCar().CanGetRewardData()) PayLate(DiningCar().GetRewardData(), [] { DiningCar().m_Run.Reset(); });
    }
    void ResetRun(bool) override {
        DiningCar().m_Run.Reset();
        Kitchen().StartAct(true);
    }

    Task<LevelId> NextLevel(std::string fromlocation) override {
        LevelId id{Kitchen().FightWorld, Kitchen().FightKitchen, GetUserLevel(), 1};
        if (id.level <= DiningCarDataManager::Levels) co_return id;
        Log::Warning("迷你餐车活动关卡错误：[{}]{}-{}-{}，修正为5关", fromlocation, id.world, id.kitchen, id.level);
        id.level = DiningCarDataManager::Levels;
        co_return id;
    }

    Task<> Dress(Window window, Node& popup) override {
        if (window != Window::Card) co_return;
        Ref<Image> icon(popup.Find("Bg/icon")->Get<Image>());
        const std::string name = fmt::format("{}_{}", Kitchen().FightWorld, Kitchen().FightKitchen);
        Ref<Picture> sign = co_await YmGameResManager::LoadAssetAsync<Picture>(*Format(kitchenIcon, name));
        if (icon) {
            icon->SetPicture(sign.Get());
            icon->GetNode()->SetActive(bool(sign));
        }
    }
};
const PopupEntry::Register<DiningCarEvent> diningCar;

} // namespace
