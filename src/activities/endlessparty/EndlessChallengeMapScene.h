#pragma once
#include "activities/frame/EventTimer.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/scenes/map/EventMapScene.h"

// The show's stage: ten lights, the chef, and below them today's wins with their three gifts.
class EndlessChallengeMapScene final : public EventMapScene {
    COMPONENT(EndlessChallengeMapScene)
public:
    EndlessChallengeMapScene() : EventMapScene(LevelType::EndlessChallenge, "EndlessChallenge") {}

private:
    bool m_NewSegment = false;
    Routine m_NewDay;
    Child<GiftBar> _progress{this, "UI/content/pannel/bar"};
    Child<Text> _passCoutText{this, "UI/content/pannel/bar/icon/num"};
    Child<Text> _levelCount{this, "UI/GM/Level/Text"};
    Child<EventTimer> m_Day{this, "UI/content/pannel/mask_bg"};
    Child<Node> m_Role{this, "Scene/Map/roleContainer"}, m_Dishes{this, "Scene/Map/dishes"};
    Child<Node> _roleOverseas{this, "Scene/Map/roleContainer/chefgirl_overseas"},
        _roleChina{this, "Scene/Map/roleContainer/chefgirl_China"};

    Task<> Prepare() override;
    Task<> Arrive() override;
    void ShowDishes(); // but those that the chef would hide half of
    Task<> ShowNewSegment();
    Task<> End();

    void UpdateView() override; // of today
    void UpdateCountDown();
    Task<> OnNewDay(); // its rounds have turned
    Task<> GiftBoxClickCallback(int step);
};
