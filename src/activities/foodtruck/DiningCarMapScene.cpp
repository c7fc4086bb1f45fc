#include "activities/foodtruck/DiningCarMapScene.h"

#include "activities/foodtruck/DiningCarDataManager.h"
#include "app/scenes/EventScene.h"

static const AssetKey sceneKey("Assets/Kitchen/Act_DiningCar/map/Prefab/SceneDiningCar.prefab");
static const EventScene park({LevelType::DiningCar, [] { return std::string(sceneKey); }, "加载小餐车场景...", EventMapScene::Ready});

Task<> DiningCarMapScene::Prepare() {
    _giftBox->mEnableButtonClickScaleAni = false;
    _giftBox->m_TouchedCallback = [this] { OnGiftTouched(); };
    CommonRewardTips::CacheResource(DiningCar().GetRewardData());
    UpdateView();
    co_return;
}

void DiningCarMapScene::UpdateView() {
    ShowLevels(m_Event.GetUserLevel());
    if (auto* stop = FindLevel(std::min(m_Event.GetUserLevel(), DiningCarDataManager::Levels)))
        m_Truck->SetWorldPosition(glm::vec2(stop->GetNode()->WorldPosition()));
}

Task<> DiningCarMapScene::Arrive() {
    co_await CheckThewAnimation();
    if (DiningCar().CanGetRewardData()) {
        co_await PayRun();
        co_return;
    }
    co_await ShowPopups(FloatPosition::Right);
    co_await LeadToLevel();
}

void DiningCarMapScene::OnGiftTouched() { ShowGiftTips(*m_OverBox, DiningCar().GetRewardData()); }

Task<> DiningCarMapScene::PayRun() {
    auto endRun = [row = m_Event.Row()] {
        if (row) row->SetActivityFinished();
        DiningCar().m_Run.Reset();
    };
    if (co_await OpenGift(*m_Box, DiningCar().GetRewardData(), endRun)) co_await Complete();
}
