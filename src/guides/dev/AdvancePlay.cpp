// advance 1-1-15: the bot plays the whole game, from whatever is on the screen.
#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardView.h"
#include "engine/dev/Play.h"
#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "guides/dev/GuideBot.h"
#include "level/control/Ym_FightManager.h"
#include "level/dev/LevelBot.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

constexpr float LookingSeconds = 1.5f, LongestStandstill = 60, Hour = 3600;
constexpr int MostLosses = 20; // in a row

// Outside the levels, which LevelBot plays.
class Player {
public:
    explicit Player(Play& play) : m_Play(play) {}

    void Move() {
        if (GuideBot::OverlayIsUp() || GlobalEventInterrupter::Instance()->IsEventInterrupted() || Upgrade()) return;
        if ((m_Play.Find("BtnGroup/btn_play") || m_Play.Find("btn_retry")) && !GUserData::Instance().HaveEnoughIthewToPlay()) return Rest();
        for (auto* onwards :
             {"btn_play/btn_play", "SkipButton", "btn_continue", "BtnGroup/btn_play", "btn_retry", "btn_gather", "btn_enter"})
            if (Tap(m_Play.Find(onwards))) return;
        if (YmUIDialogManager::IsAnyDialogShow() || Scene::Find<RewardView>()) CloseWhatever();
        else if (GameMapScene* map = GameMapScene::Instance()) MoveOnMap(*map);
    }

private:
    Play& m_Play;

    static bool Tap(const Node* node) {
        std::optional<glm::vec2> point = node ? GuideBot::OnScreen(*node) : std::nullopt;
        Node* hit = point ? EventSystem::HitTest(*point).node.Get() : nullptr;
        if (!hit || !(hit->IsBelow(node) || node->IsBelow(hit))) return false;
        GuideBot::Tap(*point);
        return true;
    }

    // True while that keeps it busy. The popup opens with the advised row chosen.
    bool Upgrade() {
        Node* buy = m_Play.Find("detail/content/btn/btn_cost");
        if (!buy) return m_Play.Find("hint_upgrade") && CanPayAdvised() && Tap(m_Play.Find("btn_upgrade"));
        Node* advised = m_Play.Find("recommend");
        if (!advised || !CanPayAdvised()) return Tap(m_Play.Find("Bg/btn_return"));
        return Tap(advised->Parent()->Find("select")->ActiveSelf() ? buy : advised->Parent());
    }

    bool CanPayAdvised() {
        MapDataManager& map = MapDataManager::Instance();
        auto loading = Ym_FightDataLoader::Instance().LoadKitchenData(map.GetLatestWorld(), map.GetLatestKitchen());
        m_Play.WaitFor([&] { return loading.Done(); }, 5);
        KitchenUpgrades upgrades(*loading.await_resume());
        const CF6* row = upgrades.Kitchen.GetUpgradeConfigById(upgrades.GetRecommendId());
        std::optional<int> cost = row ? upgrades.Cost(*row) : std::nullopt;
        return cost && Booking::CanPay({.coins = *cost});
    }

    static void Rest() {
        Lifecycle::Pause(true);
        Time::Pass(Hour);
        Lifecycle::Pause(false);
    }

    void CloseWhatever() {
        if (Tap(m_Play.Find("btn_close"))) return;
        Input::SendKey(Key::Back, true);
        m_Play.Step();
        Input::SendKey(Key::Back, false);
    }

    // A full box first, then the next level.
    void MoveOnMap(GameMapScene& map) {
        const MapLevel* next = m_Play.Find("stageGift/hand") ? nullptr : map.CurrentWorldConfig()->FindBlueLevel();
        MapLevelItem* item = next ? map.GetMapLevelItemByLv(next->level) : nullptr;
        Node* node = item ? item->GetNode()->Find("touchNode") : map.StageGiftBox() ? map.StageGiftBox()->GetNode() : nullptr;
        if (node && !Tap(node)) map.AdjustCameraPosition(node->WorldPosition());
    }
};

// Whatever changes while the game gets on.
auto Progress() {
    const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    return std::tuple(level ? level->m_CurrentFightTick : 0, MapDataManager::Instance().GetLatestLevelString(), Balances::Now().coins);
}

const PlayCommand advance("advance", "W-K-L [SKILL]", "the bot plays on until that level has a star",
                          [](Play& play, const PlayWords& words) {
                              LevelId id;
                              const BotSkill* skill = BotSkill::Find(words.size() > 1 ? words[1] : "good");
                              if (std::sscanf(words[0].c_str(), "%d-%d-%d", &id.world, &id.kitchen, &id.level) != 3 || !skill)
                                  Play::Fail("it is written like: advance 1-1-15 good");
                              int losses = 0;
                              Subscription counts = Ym_FightManager::Instance().OnEnded.Add(
                                  [&](auto result) { losses = result == Ym_FightResultState::Win ? 0 : losses + 1; });
                              LevelBot cook(*skill);
                              Player player(play);
                              auto before = Progress();
                              auto won = [&] { return MapDataManager::Instance().GetLevelStarNum(id.world, id.kitchen, id.level) > 0; };
                              for (float still = 0; !play.WaitFor(won, LookingSeconds) && !Frame::Quits(); still += LookingSeconds) {
                                  player.Move();
                                  if (std::exchange(before, Progress()) != Progress()) still = 0;
                                  if (still > LongestStandstill) Play::Fail("nothing has moved for a minute");
                                  if (losses > MostLosses) Play::Fail("it loses again and again");
                              }
                          });

} // namespace
