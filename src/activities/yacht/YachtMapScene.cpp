#include "activities/scenes/map/EventMapScene.h"
#include "activities/yacht/YachtDataManager.h"
#include "activities/yacht/YachtGift.h"
#include "activities/yacht/YachtRewardConfig.h"
#include "app/scenes/EventScene.h"
#include "config/game/CD2_1_Guide.h"
#include "engine/text/Text.h"
#include "foundation/core/YmDebug.h"
#include "ui/dialogs/TouchBlock.h"
#include "ui/ScreenLessons.h"

namespace {

const AssetKey sceneKey("Assets/Kitchen/Act_YachtActivity/map/Prefab/SceneYacht.prefab");
const EventScene sea({LevelType::Yacht, [] { return std::string(sceneKey); }, "加载游艇场景...", EventMapScene::Ready});
constexpr int StartLesson = int(Enum_CD2_1_Guide_gt::_940_点击右下角关卡按钮);
constexpr AnimatorId ANI_ID_OPEN = "Open";
constexpr float SweepSeconds = 1.5f, ToLevelSeconds = 2, ToGiftSeconds = 1, ShrinkSeconds = 0.5f;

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

    Task<> Prepare() override {
        for (YachtGift* gift : GetNode()->FindAllIn<YachtGift>(Search::All)) {
            gift->m_Touch->mEnableButtonClickScaleAni = false;
            gift->m_Touch->m_TouchedCallback = [this, gift] { GiftBoxClickCallback(*gift); };
            m_Gifts.emplace_back(gift);
        }
        for (const YachtRewardConfig& row : Yacht().RewardConfigs()) CommonRewardTips::CacheResource(row.Gift());
        UpdateView();
        co_return;
    }

    Task<> Arrive() override {
        co_await CheckThewAnimation();
        while (const YachtRewardConfig* due = Yacht().GetNotObtainedRewardConfig())
            if (!co_await CollectGift(*due)) co_return;
        co_await SailToLevel();
        Yacht().m_Save.boat = Yacht().GetCurrentUserLevel();
        if (!co_await ShowPopups(FloatPosition::Right)) co_return;
        if (!ScreenLessons::Due(StartLesson) || co_await ScreenLessons::Teach(StartLesson, {m_StartLevel.Get()}))
            OpenLevelPopup("YachtStartLevel");
    }

    // The boat lies where its next sail begins, so that nothing jumps before the player's eyes.
    void UpdateView() override {
        const int level = Yacht().GetCurrentUserLevel(), last = Yacht().m_Save.boat;
        ShowLevels(level);
        lvText->SetText(std::to_string(level));
        m_StartLevel->SetActive(level <= YachtDataManager::Levels);
        for (auto& gift : m_Gifts) {
            const YachtRewardConfig* row = Yacht().GetRewardCfg(gift->RewardLevel);
            gift->GetNode()->SetActive(row && !row->IsAwardObtained());
            gift->m_Touch->GetNode()->SetScale(1.f); // one that was taken is back when a new cruise begins before the player's eyes
            gift->m_Box->SetActive(true);
        }
        if (Yacht().NeedShowInitBoatAnimation()) {
            if (auto* end = FindLevel(YachtDataManager::Levels)) m_Camera->LookAt(*end->GetNode());
            return;
        }
        AdjustShipPosition(Yacht().GetNotObtainedRewardConfig() ? level - 1 : last ? std::min(last, level) : level);
        m_Camera->LookAt(*boat);
    }

    void AdjustShipPosition(int userLevel) {
        if (auto* buoy = FindLevel(std::min(userLevel, YachtDataManager::Levels)))
            boat->SetWorldPosition(glm::vec2(buoy->GetNode()->WorldPosition().x, boat->WorldPosition().y));
    }

    // The camera goes along, and comes to rest over the boat by itself.
    Task<> Sail(const Node& to, float seconds, Ease ease) {
        constexpr float There = 0.01f;
        const glm::vec2 goal(to.WorldPosition().x, boat->WorldPosition().y);
        if (std::abs(goal.x - boat->WorldPosition().x) < There) co_return;
        TouchBlock block;
        m_Camera->FollowTarget(boat.Get(), true);
        co_await Tween::MoveWorld(*boat, goal, seconds, ease);
        if (!Alive()) co_return;
        m_Camera->target = nullptr;
        m_Camera->MoveToLocation(m_Camera->Clamp(goal));
    }

    Task<> SailToLevel() {
        const bool opening = Yacht().NeedShowInitBoatAnimation();
        if (opening) {
            TouchBlock block;
            co_await m_Camera->TravelTo(boat->WorldPosition(), SweepSeconds, Ease::InQuart);
        }
        if (auto* buoy = FindLevel(std::min(Yacht().GetCurrentUserLevel(), YachtDataManager::Levels)))
            co_await Sail(*buoy->GetNode(), ToLevelSeconds, Ease::InQuart);
        if (opening) Yacht().m_Save.opening = false;
    }

    Task<bool> CollectGift(const YachtRewardConfig& row) { // false: the arrival ends here
        auto found = std::ranges::find_if(m_Gifts, [&](auto& gift) { return gift->RewardLevel == row.lv; });
        if (found == m_Gifts.end()) {
            YmDebug::LogError("{} has no gift for level {}", Label(), row.lv);
            co_return false;
        }
        Ref<YachtGift> gift = *found;
        co_await Sail(*gift->m_Stop, ToGiftSeconds, Ease::InOutQuint);
        if (!row.isAwardAvailable()) co_return true; // a new cruise has begun meanwhile
        if (gift->m_BalloonAnimator) gift->m_BalloonAnimator->SetTrigger(ANI_ID_OPEN);

        bool journeyEnds = false;
        auto marks = [&] {
            row.SetAwardObtained();
            if (!(journeyEnds = Yacht().IsAllRewardObtained())) return;
            Yacht().m_Save.boat.Reset();
            if (PopupDataConfig* event = m_Event.Row()) event->SetActivityFinished();
            Yacht().ResetKitchenData(false);
        };
        if (!co_await OpenGift(*gift->m_Box, row.Gift(), marks)) co_return false;
        if (journeyEnds) {
            co_await Complete();
            co_return false;
        }
        if (!row.IsAwardObtained()) { // one has begun under the open box
            UpdateView();
            co_return true;
        }
        TouchBlock block;
        Node& marker = *gift->m_Touch->GetNode();
        co_await Tween::Scale(marker, 0.f, ShrinkSeconds);
        co_return true;
    }

    void GiftBoxClickCallback(YachtGift& giftItem) {
        if (const YachtRewardConfig* row = Yacht().GetRewardCfg(giftItem.RewardLevel)) ShowGiftTips(*giftItem.m_OverBox, row->Gift());
    }
    void OnStartButtonClicked() { GoToNextLevel("YachtStartLevel"); }
};

} // namespace
