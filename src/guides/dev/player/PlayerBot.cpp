#include "guides/dev/player/PlayerBot.h"

#include "config/kitchen/Ym_FightDataLoader.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupManager.h"
#include "economy/icons/FloatItem.h"
#include "economy/rewards/RewardView.h"
#include "engine/core/Random.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"
#include "guides/dev/GuideBot.h"
#include "guides/dev/player/BotHabit.h"
#include "level/control/Ym_FightManager.h"
#include "levelflow/SceneChange.h"
#include "map/dialogs/WorldChoosePage.h"
#include "map/upgrade/KitchenUpgrades.h"
#include "map/upgrade/Ym_Popup_Upgrade.h"
#include "map/world/GameMapScene.h"
#include "map/world/MapLevelItem.h"
#include "map/world/MapStageGiftBox.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"

namespace {

constexpr float BetweenLooks = 0.5f, PopupSeconds = 0.5f, LongestStandstill = 90, LongestBetweenLevels = 1800; // seconds
constexpr int LooksBeforeLeaving = 3, LooksBeforeBackKey = 6, LooksBeforeLeavingAScene = 16;
constexpr int LossesUntilStuck = 2, PurchasesASitting = 2;
constexpr int TimesToSpare = 3;    // who has a price so many times over can spare it
constexpr float BuysAgain = 0.05f; // at each look

// Buttons by the names that all screens give them.
constexpr const char* Onwards[] = {"btn_play/btn_play", "SkipButton", "btn_continue", "btn_enter", "btn_single"};
constexpr const char* Gifts[] = {"btn_get", "btn_start"};
constexpr const char* Videos[] = {"btn_adDouble", "btn_video", "btn_ad", "btn_watch"};
constexpr const char* Goods[] = {"btn_buy", "btn_price", "btn_purchase", "buttons/btn_cost"};
constexpr const char* SideDoors[] = {"content/btn_shop", "content/Avatar", "pack/Btn"}; // looked behind once a sitting
constexpr const char* WaysOut[] = {"btn_close", "btn_return"};

struct WantedUpgrade {
    int place;    // in the list
    bool advised; // now or by a later level
};

// The advised one; any that they can pay for who is stuck, and any that costs little of what they have.
std::optional<WantedUpgrade> UpgradeToBuy(bool stuck) {
    MapDataManager& map = MapDataManager::Instance();
    auto loading = Ym_FightDataLoader::Instance().LoadKitchenData(map.GetLatestWorld(), map.GetLatestKitchen());
    if (!loading.Done()) return std::nullopt; // a level's popup has loaded them
    KitchenUpgrades upgrades(*loading.await_resume());
    const int advised = upgrades.GetRecommendId();
    auto isAdvised = [&](const CF6& row) {
        return std::ranges::any_of(upgrades.KitchenData.m_CF2_1_Level->m_UpgradeTipOrderCfgList,
                                   [&](auto& tip) { return tip.Id == row.id && tip.Star == upgrades.Star(row); });
    };
    for (int place = 0; const CF6* row : upgrades.Rows()) {
        const std::optional<int> cost = upgrades.Cost(*row);
        const bool wanted = advised ? row->id == advised : stuck || PlayerBot::Spares(cost.value_or(0));
        if (wanted && cost && Booking::CanPay({.coins = *cost})) return WantedUpgrade{place, isAdvised(*row)};
        ++place;
    }
    return std::nullopt;
}

bool IsNear(const Ym_FightDataManager& level) { return 10 * level.m_CurrentTargetValue >= 9 * level.m_CurrentTargetValueMax; }

// The next one; with all keys of the game, one that lacks a star, each for two tries, or the pink one.
const MapLevel* LevelToPlay(MapWorld& world, int played) {
    if (const MapLevel* blue = world.FindBlueLevel()) return blue;
    for (int stars : {1, 2})
        for (MapKitchen& kitchen : world.KitchenConfigs)
            if (auto levels = kitchen.GetLevelByStarNum(stars); !levels.empty()) return levels[played / LossesUntilStuck % levels.size()];
    auto pink = world.GetPinkLevels();
    return pink.empty() ? nullptr : pink.back();
}

} // namespace

PlayerBot::PlayerBot(Manner manner)
    : m_Manner(manner), m_Phase(manner.curious ? Phase::LooksAround : Phase::Plays), m_Cook(*manner.skill), m_GotOnAt(Time::Now()),
      m_LevelEndedAt(Time::Now()) {
    m_Listening.push_back(Ym_FightManager::Instance().OnEnded.Add([this](auto end) { OnLevelEnded(end == Ym_FightResultState::Win); }));
    m_Listening.push_back(Booking::OnBooked().Add([this](const Receipt&) { GotOn(); }));
}

void PlayerBot::Step() {
    Frame::Step();
    if (Time::RealSeconds() < m_NextLook || m_Finger.Busy()) return;
    m_NextLook = Time::RealSeconds() + BetweenLooks;
    if (Cooks()) m_GotOnAt = Time::Now();
    else m_IdleLooks = Move() ? 0 : m_IdleLooks + 1;
    CheckForDeadEnd();
}

void PlayerBot::OnLevelEnded(bool won) {
    ++m_Tally.levels;
    m_Tally.wins += won;
    m_Tally.nearly += !won && IsNear(*Ym_FightManager::Instance().FightData());
    m_Tally.lossesInARow = won ? 0 : m_Tally.lossesInARow + 1;
    m_Tally.shortOfCoins += !won && m_LacksUpgrade;
    m_SceneLevelsLeft -= m_InScene;
    m_LevelEndedAt = Time::Now();
    GotOn();
}

void PlayerBot::GotOn() {
    m_GotOnAt = Time::Now();
    m_Tried.clear();
}

void PlayerBot::CheckForDeadEnd() {
    const bool stands = Time::Now() - m_GotOnAt > LongestStandstill;
    if (!stands && Time::Now() - m_LevelEndedAt < LongestBetweenLevels) return;
    m_Finger.Look();
    throw std::runtime_error(fmt::format("{}; buttons within reach:{}", stands ? "no way on" : "it never ends", m_Finger.Buttons()));
}

// ---------------------------------------------------------------- what it wants

bool PlayerBot::Cooks() const {
    return Ym_FightManager::Instance().FightMono() && Ym_FightManager::Instance().FightState() == Ym_FightState::Start &&
           !YmUIDialogManager::IsAnyDialogShow();
}

// After the last key nothing is left to save for.
bool PlayerBot::Spares(int coins) {
    return coins * (MapDataManager::Instance().IsAllWorldComplete() ? 1 : TimesToSpare) <= Balances::Now().coins;
}

bool PlayerBot::HasTime() const { return m_Tally.levels < m_Manner.levels && GUserData::Instance().HaveEnoughIthewToPlay(); }

bool PlayerBot::WantsSceneLevel() const { return HasTime() && m_Phase == Phase::LooksAround && m_SceneLevelsLeft > 0; }

void PlayerBot::Begin(Phase phase) {
    m_Phase = phase;
    m_Visited.clear();
    GotOn();
}

// ---------------------------------------------------------------- a move

bool PlayerBot::Tap(std::string_view path) {
    return std::ranges::any_of(m_Finger.FindAll(path), [&](Node* node) { return m_Finger.Tap(node); });
}

bool PlayerBot::Try(std::string_view path) {
    return std::ranges::any_of(m_Finger.FindAll(path), [&](Node* node) { return Try(*node); });
}

bool PlayerBot::Try(Node& node) {
    if (std::ranges::find(m_Tried, &node, &Ref<Node>::Get) != m_Tried.end() || !m_Finger.Tap(&node)) return false;
    m_Tried.emplace_back(&node);
    return true;
}

bool PlayerBot::Buy(std::string_view path) {
    if (!Spends() || m_Tally.purchases >= PurchasesASitting) return false;
    return std::ranges::any_of(m_Finger.FindAll(path), [&](Node* button) {
        const bool isNew = m_Manner.bought && Finger::Reaches(*button) && m_Manner.bought->insert(button->Path()).second;
        return (isNew || Random::Shared().Chance(BuysAgain)) && Try(*button);
    });
}

// False when there was nothing to do.
bool PlayerBot::Move() {
    auto* scenes = Service<SceneChange>::Get();
    if (GuideBot::OverlayIsUp() || GlobalEventInterrupter::Instance()->IsEventInterrupted() || (scenes && scenes->Covers())) return true;
    m_Finger.Look();
    if (Sees("btn_close_ad")) return true; // it ends by itself
    if (Node* top = Sees("dialogs/*"); m_OnTop != top) return m_OnTop = Ref<Node>(top), m_NextLook += PopupSeconds, true;
    if (GameMapScene::Instance()) m_InScene = false;
    else if (Sees("content/btnReturn")) m_InScene = true;
    return (Spends() && Spend()) || TakeWhatIsGiven() || Peek() || Upgrade() || StartLevel() || ChooseWorld() || Leave();
}

bool PlayerBot::TakeWhatIsGiven() {
    for (RewardView* reward : Scene::FindAll<RewardView>()) // each of its buttons leads on
        for (YmUIButton* button : reward->GetNode()->FindAllIn<YmUIButton>())
            if (m_Finger.Tap(button->GetNode())) return true;
    auto tap = [&](std::string_view path) { return Tap(path); };
    auto once = [&](std::string_view path) { return Try(path); };
    auto follow = [&](const BotHabit& habit) { return (habit.move && habit.move(*this)) || std::ranges::any_of(habit.taps, once); };
    return std::ranges::any_of(BotHabit::All(), follow) || std::ranges::any_of(Onwards, tap) || std::ranges::any_of(Gifts, once);
}

bool PlayerBot::Peek() {
    if (!m_Manner.curious || m_Phase == Phase::LooksAround) return false;
    return std::ranges::any_of(SideDoors,
                               [&](auto* path) { return !m_Peeked.contains(path) && Tap(path) && m_Peeked.emplace(path).second; });
}

// Every video, and what is for sale.
bool PlayerBot::Spend() {
    if (Tap("sheet/btn_pay")) return ++m_Tally.purchases;
    if (std::ranges::any_of(Videos, [&](auto* path) { return Try(path); })) return true;
    if (Sees("btn_use")) return Try("btn_use");
    return std::ranges::any_of(Goods, [&](auto* path) { return Buy(path); });
}

bool PlayerBot::Upgrade() {
    Node* open = Sees("popup_upgrade(Clone)");
    if (open ? m_OnTop != open : !Sees("BtnGroup/btn_upgrade")) return false; // the shop may lie over it
    const bool stuck = m_Tally.lossesInARow >= LossesUntilStuck;
    auto* page = YmUIDialogManager::GetDialog<Ym_Popup_Upgrade>();
    MapDataManager& map = MapDataManager::Instance();
    if (page && page->Kitchen() != std::pair(map.GetLatestWorld(), map.GetLatestKitchen())) return false; // an earlier one's was left open
    const auto wanted = m_InScene ? std::nullopt : UpgradeToBuy(stuck);
    if (!wanted) return false;
    m_TakesAdvice = wanted->advised;
    if (!open) return Try("btn_upgrade");
    Node* row = Sees(fmt::format("Content/_{}", wanted->place));
    if (!row) { // it isn't laid out yet; the list uses its rows again, in any order
        const auto rows = m_Finger.FindAll("Content/_*");
        auto distance = [&](Node* other) { return std::abs(std::atoi(other->Name().c_str() + 1) - wanted->place); };
        if (!rows.empty()) m_Finger.DragTowards(**std::ranges::min_element(rows, {}, distance));
        return !rows.empty();
    }
    if (row->Find("select")->ActiveSelf()) return Tap("detail/content/btn/btn_cost");
    Approach(*row);
    return true;
}

bool PlayerBot::StartLevel() {
    if (!(m_InScene ? WantsSceneLevel() : m_Phase == Phase::Plays && HasTime())) return false;
    if (!Sees("BtnGroup/btn_play") && !Sees("BtnGroup/btn_retry")) return false;
    if (m_Tally.lossesInARow >= LossesUntilStuck)
        for (Node* inStock : m_Finger.FindAll("normal/num_bg"))
            if (Try(*inStock->Parent())) return true;
    m_LacksUpgrade = Sees("hint_upgrade");
    return Tap("BtnGroup/btn_play") || Tap("BtnGroup/btn_retry");
}

bool PlayerBot::ChooseWorld() {
    if (!YmUIDialogManager::GetDialog<WorldChoosePage>()) return false;
    for (WorldItem* island : Scene::FindAll<WorldItem>())
        if (island->Config && island->Config->world_id == MapDataManager::Instance().GetLastUnlockedWorldID())
            return m_Finger.Tap(island->GetNode()->Find("world_icon"));
    return false;
}

// A screen gets a moment to show what it has, before it is closed.
bool PlayerBot::Leave() {
    auto covers = [](const BotHabit& habit) { return habit.covers && habit.covers(); };
    if (YmUIDialogManager::IsAnyDialogShow() || Scene::Find<RewardView>() || std::ranges::any_of(BotHabit::All(), covers)) {
        if (m_IdleLooks < LooksBeforeLeaving) return false;
        if (std::ranges::any_of(WaysOut, [&](auto* path) { return Tap(path); })) return true;
        if (m_IdleLooks < LooksBeforeBackKey) return false;
        m_Finger.PressBack();
        return true;
    }
    GameMapScene* map = GameMapScene::Instance();
    if (!map) return m_IdleLooks >= LooksBeforeLeavingAScene && Tap("content/btnReturn");
    if (m_IdleLooks < LooksBeforeLeaving) return false;
    MoveOnMap(*map);
    return true;
}

// ---------------------------------------------------------------- the map

void PlayerBot::MoveOnMap(GameMapScene& map) {
    MapWorld& world = *map.CurrentWorldConfig();
    if (Sees("stageGift/hand")) return Approach(*map.StageGiftBox()->GetNode());
    if (m_Phase != Phase::Plays) {
        if (!VisitIcon()) Begin(m_Phase == Phase::LooksAround ? Phase::Plays : Phase::Done);
    } else if (!HasTime()) {
        m_Tally.outOfLives = m_Tally.levels < m_Manner.levels;
        Begin(m_Manner.curious ? Phase::Collects : Phase::Done);
    } else if (world.IsWorldComplete() && world.world_id < MapDataManager::Instance().GetLastOpenedWorldID()) {
        if (Node* boat = Sees("new_world/btn")) Approach(*boat);
    } else if (const MapLevel* next = LevelToPlay(world, m_Tally.levels)) {
        if (MapLevelItem* item = map.GetMapLevelItemByLv(next->level)) Approach(*item->GetNode()->Find("touchNode"));
    }
}

// At first each one; after the levels those that call.
bool PlayerBot::VisitIcon() {
    // After the last key the map itself leads to an event. Every other day that gets all levels but one.
    const PopupDataConfig* leading = Time::Clock().Day() % 2 ? PopupManager::Instance().LeadingToPlay() : nullptr;
    std::vector<FloatItem*> icons = Scene::FindAll<FloatItem>();
    std::ranges::stable_partition(icons, [&](FloatItem* icon) { return icon->Config() != leading; });
    for (FloatItem* icon : icons) {
        const Node* dot = icon->GetNode()->Find("reddot");
        if (!icon->Config() || m_Visited.contains(icon->Config()->id)) continue;
        if (m_Phase == Phase::Collects && !(dot && dot->ActiveSelf())) continue;
        if (!m_Finger.Tap(icon->GetNode())) return m_Finger.DragTowards(*icon->GetNode()), true;
        m_Visited.insert(icon->Config()->id);
        m_SceneLevelsLeft = icon->Config() == leading ? m_Manner.levels - m_Tally.levels - 1 : m_Manner.sceneLevels;
        GotOn();
        OnVisit.Call(*icon->Config());
        return true;
    }
    return false;
}

void PlayerBot::Approach(const Node& node) {
    if (!m_Finger.Tap(&node)) m_Finger.DragTowards(node);
}
