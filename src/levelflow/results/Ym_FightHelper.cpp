#include "levelflow/results/Ym_FightHelper.h"

#include "economy/booking/Booking.h"
#include "economy/services/PiggyJar.h"
#include "level/control/Ym_FightManager.h"
#include "userdata/analytics/SGameLevelStats.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/AllOrNothing.h"

namespace {
enum Reported { Won, Lost, Quit };

struct StarReward {
    int keys = 0, diamonds = 0;
};
StarReward RewardOf(const MapLevel& level, int grade) {
    const StarReward rewards[] = {
        {level.key_count_lv1, level.diamond_lv1}, {level.key_count_lv2, level.diamond_lv2}, {level.key_count_lv3, level.diamond_lv3}};
    return grade >= 1 && grade <= 3 ? rewards[grade - 1] : StarReward{};
}

// An event that fails costs the player nothing else.
template <class F>
void TellActivities(F call) {
    if (auto* activities = Service<LevelActivities>::Get()) Safely("an event of the level", [&] { call(*activities); });
}

void ZRA_SendEvent_GetLv(int coins, int diamonds, int world) {
    if (coins < 1 && diamonds < 1) return;
    ZRAParam record;
    record.ParseParamFight();
    record.AddParam("res_source", "get_lv").AddParam("res_type", diamonds < 1 ? "coin" : coins < 1 ? "gem" : "gem_coin");
    if (diamonds > 0) record.AddParam("gem", diamonds);
    if (coins > 0) record.AddParam("coin_world", world).AddParam("coin", coins);
    ZRAPro_SGameEvent::Instance().SendEvent_ResourceGet(record);
}

void OnWinStatistics() {
    constexpr std::pair<int, int> Milestones[] = {{8, 70001}, {10, 70002}, {15, 70003}, {20, 70004}, {25, 70005}, {30, 70006}};
    constexpr auto Wins = StatisticsCountEventType::累计通关主线关卡数;
    StatisticsManager& statistics = StatisticsManager::Instance();
    statistics.IncreaseEventCount(Wins, 1);
    for (auto [wins, event] : Milestones)
        if (statistics.GetEventCount(Wins) == wins) StatisticsManager::Send(StatisticsManager::Event(event));
}
} // namespace

std::optional<PiggyDeposit> PiggyDeposit::Make() {
    constexpr int FillsFastBelow = 300, FastShare = 30, SlowShare = 14;
    auto* jar = Service<PiggyJar>::Get();
    if (!jar || !jar->TakesPart()) return std::nullopt;
    PiggyDeposit deposit{.before = jar->GetCurrentStorageDiamond(), .capacity = jar->Capacity(), .full = jar->IsPiggyBankFull()};
    deposit.share = deposit.before < FillsFastBelow ? FastShare : SlowShare;
    if (!deposit.full) jar->IncreaseDiamond(deposit.share);
    deposit.after = jar->GetCurrentStorageDiamond();
    return deposit;
}

LevelWin Ym_FightHelper::OnFightWin() {
    const Ym_FightDataManager& level = *Ym_FightManager::Instance().FightData();
    const LevelStart& start = Ym_FightManager::Instance().Current();
    LevelWin win{.basicCoins = level.m_CurrentBasicCoin,
                 .comboCoins = std::max(0, level.m_CurrentCoinCombo),
                 .doubled = level.Items.IsUsingItem(Enum_CD0_GConfig_data::双倍收入),
                 .stars = start.mapLevel ? level.LevelCfg->s : 0,
                 .before = Balances::Now(start.id.world)};
    StarReward star = start.mapLevel && start.params.type == LevelType::MainLine ? RewardOf(*start.mapLevel, win.stars) : StarReward{};
    if (star.keys > 0)
        win.awards.push_back({.rewardType = Ym_RewardType::钥匙, .count = star.keys}); // only shown: the map counts them from the stars
    if (star.diamonds > 0) win.awards.push_back({.rewardType = Ym_RewardType::钻石, .count = star.diamonds});

    const auto kind = LevelKind::Of(start.params.type);
    const int coins = !kind || kind->paysCoins ? win.Coins() : 0;
    const auto receipt = Booking::Give("level won", {.diamonds = star.diamonds, .coins = coins, .world = start.id.world}, [&] {
        if (start.CostsLife()) GUserData::Instance().SubtractTempThewCostValue();
        SGameLevelStats::Instance().Add(SGameLevelStats::Stat::总胜利次数, 1); // tells the cloud that somebody has played
        if (start.mapLevel) start.mapLevel->UnlockToStarGrade(win.stars);
        if (!kind) win.jar = PiggyDeposit::Make(); // as the map stands after the win
        TellActivities([&](LevelActivities& events) { std::ranges::move(events.OnWin(start), std::back_inserter(win.awards)); });
    });
    win.saved = receipt.has_value();
    if (!win.saved) return win;
    ZRAPro_SGameEvent::Instance().SendEvent_LevelResult(Won);
    ZRA_SendEvent_GetLv(coins, star.diamonds, start.id.world);
    if (!kind) OnWinStatistics();
    return win;
}

void Ym_FightHelper::OnFightLose() {
    Ym_FightManager& controller = Ym_FightManager::Instance();
    ZRAPro_SGameEvent::Instance().SendEvent_LevelResult(Lost);
    controller.AddLevelLoseCount(controller.Current().id);
    AllOrNothing::Write([&] { TellActivities([&](LevelActivities& events) { events.OnLose(controller.Current()); }); });
}

void Ym_FightHelper::OnFightQuit(Ym_FightResultState result) {
    const Ym_FightManager& controller = Ym_FightManager::Instance();
    const LevelStart& start = controller.Current();
    if (result == Ym_FightResultState::Pause) {
        ZRAPro_SGameEvent::Instance().SendEvent_LevelResult(Quit);
        AllOrNothing::Write([&] { TellActivities([&](LevelActivities& events) { events.OnClearAllActData(start); }); });
    }
    if (start.mapLevel) {
        MapDataManager& map = MapDataManager::Instance();
        bool pink = start.params.type == LevelType::Pink;
        if (pink) map.RandomPinkLevel(start.id.world, start.id.kitchen);
        map.UpdateUserFightResultData(map.GetLevelCfg(start.id.world, start.id.kitchen, start.id.level), controller.FightWin(), pink,
                                      start.params.isBlueLevel);
    }
    TellActivities([&](LevelActivities& events) { events.OnLeave(start, result); });
}
