#include "activities/foodtruck/DiningCarDataManager.h"
#include "activities/scenes/map/EventMapScene.h"
#include "app/scenes/EventScene.h"

namespace {

const AssetKey sceneKey("Assets/Kitchen/Act_DiningCar/map/Prefab/SceneDiningCar.prefab");
const EventScene park({LevelType::DiningCar, [] { return std::string(sceneKey); }, "加载小餐车场景...", EventMapScene::Ready});

// The park: the truck stands at the stop that is next, and the box waits at the end of the road.
class DiningCarMapScene final : public EventMapScene {
    COMPONENT(DiningCarMapScene)
public:
    DiningCarMapScene() : EventMapScene(LevelType::DiningCar, "DiningCar") {}

private:
    Child<MapTouchAbleGameObject> _giftBox{this, "Scene/Map/gift"};
    Child<Node> m_Box{this, "Scene/Map/gift/box"}, m_OverBox{this, "Scene/Map/gift/tip"}, m_Truck{this, "Scene/Map/truck"};

    Task<> Prepare() override {
        _giftBox->mEnableButtonClickScaleAni = false;
        _giftBox->m_TouchedCallback = [this] { OnGiftTouched(); };
        CommonRewardTips::CacheResource(DiningCar().GetRewardData());
        UpdateView();
        co_return;
    }

    Task<> Arrive() override {
        co_await CheckThewAnimation();
        if (DiningCar().CanGetRewardData()) {
            co_await PayRun();
            co_return;
        }
        co_await LeadToLevel(FloatPosition::Right);
    }

    void UpdateView() override {
        ShowLevels(m_Event.GetUserLevel());
        if (auto* stop = FindLevel(std::min(m_Event.GetUserLevel(), DiningCarDataManager::Levels)))
            m_Truck->SetWorldPosition(glm::vec2(stop->GetNode()->WorldPosition()));
    }

    void OnGiftTouched() { ShowGiftTips(*m_OverBox, DiningCar().GetRewardData()); }

    Task<> PayRun() {
        auto endRun = [row = m_Event.Row()] {
            if (row) row->SetActivityFinished();
            DiningCar().m_Run.Reset();
        };
        if (co_await OpenGift(*m_Box, DiningCar().GetRewardData(), endRun)) co_await Complete();
    }
};

} // namespace
