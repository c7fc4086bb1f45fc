#include "activities/endlessparty/EndlessChallengeDataManager.h"
#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"
#include "activities/frame/EventTimer.h"
#include "activities/frame/rewards/GiftBar.h"
#include "activities/scenes/map/EventMapScene.h"
#include "app/scenes/EventScene.h"
#include "economy/calendar/ActivityStatusManager.h"
#include "economy/calendar/PopupManager.h"
#include "economy/icons/FloatItem.h"
#include "economy/icons/FloatPanel.h"
#include "economy/rewards/RewardView.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

const AssetKey sceneKey("Assets/Kitchen/Act_EndlessChallenge/map/Prefab/SceneEndlessChallenge.prefab");
const EventScene stage({LevelType::EndlessChallenge, [] { return std::string(sceneKey); }, "加载星厨秀场景...", EventMapScene::Ready});
constexpr float BetweenLights = 0.1f, LightPopsUp = 0.6f, ChefWalks = 1.4f; // seconds
constexpr float ChefAndDish = 1.9f;                                         // half their widths, in world units
constexpr int Boxes[] = {2, 4, 5};                                          // their pictures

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

    Task<> Prepare() override {
        Own(PopupManager::Instance().OnNewDay.Add([this] { m_NewDay = StartRoutine(OnNewDay()); }));
        const bool china = YmGameConfigManager::Instance().IsChannelCN();
        _roleChina->SetActive(china);
        _roleOverseas->SetActive(!china);
        _progress->m_OnTap = [this](int step) { GiftBoxClickCallback(step).Forget(); };
        UpdateView();

        m_NewSegment = EndlessChallenge().m_Run.newSegment;
        if (m_NewSegment)
            AllOrNothing::Write([] {
                Ym_FightManager_EndlessChallenge::Instance().ChangeRandomKitchen();
                EndlessChallenge().m_Run.newSegment = false;
            });
        ShowLevels(m_Event.GetUserLevel());
        for (auto& light : _levelItems) light->GetNode()->SetActive(!m_NewSegment);
        if (auto* light = FindLevel(m_NewSegment ? EndlessChallengeDataManager::SegmentLevels : m_Event.GetUserLevel())) {
            m_Camera->LookAt(*light->GetNode());
            m_Role->SetPosition(glm::vec2(light->GetNode()->Position().x, m_Role->Position().y));
        }
        ShowDishes();
        co_return;
    }

    Task<> Arrive() override {
        {
            TouchBlock block;
            co_await FloatPanel::AllBuilt();
            Task<> collecting = FloatItem::CheckCollectionAnimations(); // while the chef walks
            if (m_NewSegment) co_await ShowNewSegment();
            co_await collecting;
        }
        co_await CheckThewAnimation();
        PopupManager::Instance().TurnRounds(); // midnight may just have struck
        if (YmTimeSystem::IsSettled() && !EndlessChallenge().IsActAvailable()) {
            co_await End();
            co_return;
        }
        co_await ActivityStatusManager::CheckActivityStatus(*m_Turn);
        co_await LeadToLevel(FloatPosition::None);
    }

    void ShowDishes() { // but those that the chef would hide half of
        for (auto& dish : m_Dishes->Children()) dish->SetActive(std::abs(dish->Position().x - m_Role->Position().x) > ChefAndDish);
    }

    Task<> ShowNewSegment() {
        if (auto* first = FindLevel(m_Event.GetUserLevel())) {
            const glm::vec2 place = first->GetNode()->WorldPosition();
            Tween::MoveWorld(*m_Role, {place.x, m_Role->WorldPosition().y}, ChefWalks, Ease::OutCubic);
            m_Camera->MoveToLocation(place);
            co_await m_Camera->Arrival();
            ShowDishes();
        }
        for (auto& light : _levelItems) {
            light->ShowScaleAnimation();
            co_await Seconds(BetweenLights);
        }
        co_await Seconds(LightPopsUp);
    }

    Task<> End() {
        EndlessChallenge().MarkEnded();
        return Complete();
    }

    void UpdateView() override { // of today
        using State = GiftBar::State;
        const auto left = std::max<std::int64_t>(EndlessChallenge().GetDailyLeftCountDownTime(), 1); // rounds turn a moment after midnight
        m_Day->Run(left, WhileAlive(*this, [this] { UpdateView(); }));
        std::vector<GiftBar::Step> steps;
        for (const auto& gift : EndlessChallenge().GetRewardDatas())
            steps.push_back({gift.levelCount,
                             EndlessChallenge().m_Run.opened[gift.levelCount] ? State::Claimed
                             : gift.isAwardAvailable()                        ? State::Ready
                                                                              : State::Ahead,
                             Boxes[steps.size()]});
        const int wins = EndlessChallenge().GetCurrentDailyPassLevelCount();
        _progress->SetSteps(std::move(steps));
        _progress->SetPercent(_progress->PercentAt(wins));
        _passCoutText->SetText(std::to_string(wins));
        if (YmGameConfigManager::Instance().CanShowDebugView())
            _levelCount->SetText(std::to_string(EndlessChallenge().GetCurrentPassLevelCount()));
    }

    Task<> OnNewDay() { // its rounds have turned
        if (EndlessChallenge().IsActAvailable()) co_return;
        co_await Until([] { return !Scene::Find<RewardView>(); }); // the news would open below an open box
        StopArrival();
        YmUIDialogManager::OnCloseAllDialog();
        co_await End();
    }

    Task<> GiftBoxClickCallback(int step) {
        const EndlessChallengeRewardData gift = EndlessChallenge().GetRewardDatas().at(step);
        if (EndlessChallenge().m_Run.opened[gift.levelCount]) co_return;
        if (!gift.isAwardAvailable()) co_return ShowGiftTips(_progress->Box(step), gift.reward);
        co_await OpenGift(_progress->Box(step), gift.reward, [&] { EndlessChallenge().m_Run.opened[gift.levelCount] = true; });
        if (Alive()) UpdateView();
    }
};

} // namespace
