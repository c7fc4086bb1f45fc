#pragma once
#include "activities/scenes/map/EventMapScene.h"
#include "activities/yacht/YachtGift.h"
#include "activities/yacht/YachtRewardConfig.h"
#include "engine/text/Text.h"

// The sea: the boat sails from buoy to buoy, and stops at each gift on its way.
class YachtMapScene final : public EventMapScene {
    COMPONENT(YachtMapScene)
public:
    YachtMapScene() : EventMapScene(LevelType::Yacht, "Yacht") {}
    bool ExplainsCoins() override { return false; }

private:
    std::vector<Ref<YachtGift>> m_Gifts;
    Child<Node> boat{this, "Scene/Map/boat"}, m_StartLevel{this, "UI/content/btnStart"};
    Child<Text> lvText{this, "UI/content/btnStart/Text"};
    Tap m_OnStart{this, "UI/content/btnStart", &YachtMapScene::OnStartButtonClicked};

    Task<> Prepare() override;
    Task<> Arrive() override;
    void UpdateView() override;
    void AdjustShipPosition(int userLevel);
    Task<> Sail(const Node& to, float seconds, Ease ease);
    Task<> SailToLevel();
    Task<bool> CollectGift(const YachtRewardConfig& row); // false: the arrival ends here
    void GiftBoxClickCallback(YachtGift& giftItem);
    void OnStartButtonClicked() { GoToNextLevel("YachtStartLevel"); }
};
