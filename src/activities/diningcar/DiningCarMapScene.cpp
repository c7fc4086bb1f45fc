#include "activities/diningcar/DiningCarMapScene.h"

#include "activities/diningcar/DiningCarDataManager.h"
#include "app/scenes/EventScene.h"

static const AssetKey sceneKey("Assets/Kitchen/Act_DiningCar/map/Prefab/SceneDiningCar.prefab");
static const EventScene park({LevelType::DiningCar, [] { return std::string(sceneKey); }, "加载小餐车场景...", EventMapScene::Ready});

static DiningCarDataManager& Data() { return DiningCarDataManager::Instance(); }

Task<> DiningCarMapScene::Prepare() {
    _giftBox->mEnableButtonClickScaleAni = false;
    _giftBox->m_TouchedCallback = [this] { OnGiftTouched(); };
    CommonRewardTips::CacheResource(Data().GetRewardData());
    Data().OnDataChangedCallback = WhileAlive(*this, [this] { UpdateView(); });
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
    if (Data().CanGetRewardData()) {
        co_await PayRun();
        co_return;
    }
    co_await ShowPopups(FloatPosition::Right);
    co_await LeadToLevel();
}

void DiningCarMapScene::OnGiftTouched() { ShowGiftTips(*m_OverBox, Data().GetRewardData()); }

Task<> DiningCarMapScene::PayRun() {
    auto endRun = [row = m_Event.Row()] {
        if (row) row->SetActivityFinished();
        Data().ResetData();
    };
    if (co_await OpenGift(*m_Box, Data().GetRewardData(), endRun)) co_await Complete();
}
