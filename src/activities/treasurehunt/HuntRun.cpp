#include "activities/treasurehunt/HuntRun.h"

#include "activities/frame/ActivityReport.h"
#include "activities/treasurehunt/TreasureHuntManager.h"
#include "economy/booking/Booking.h"
#include "economy/rewards/RewardReport.h"
#include "engine/core/Log.h"
#include "foundation/core/YmStringExtensions.h"
#include "userdata/player/GUserLocalData.h"
#include "userdata/saves/AllOrNothing.h"

#include <fmt/ranges.h>

namespace {

constexpr auto KEY_JOKER_POSITION = "KEY_JOKER_POSITION", KEY_REWARD_POSITION = "KEY_REWARD_POSITION", KEY_USER_REWARD = "KEY_USER_REWARD",
               KEY_USER_ROUND = "KEY_USER_ROUND", KEY_TOUCH_JOKER_COUNT = "KEY_TOUCH_JOKER_COUNT",
               KEY_CURRENT_JOKER_INDEX = "KEY_CURRENT_JOKER_INDEX", KEY_USER_COST_DIAMOND = "KEY_USER_COST_DIAMOND";

YmKVDataBase& LocalSave() { return *GUserLocalData::Instance().GetDataBase(); }

} // namespace

std::optional<HuntRun> HuntRun::Started(const HuntTheme& theme) {
    for (const HuntCard& card : HuntCards)
        if (HuntRun run(theme, card); run.IsTreasureHuntStarted()) return run;
    return std::nullopt;
}

const TreasureHuntTypeConfig* HuntRun::Config() const { return Hunts().TypeConfig(*m_Card); }
std::string HuntRun::Key(std::string_view name) const { return fmt::format("{}{}{}", m_Theme->name, name, TextOf(m_Card->type)); }
std::vector<int> HuntRun::List(std::string_view name) const { return SplitToIntList(LocalSave().ReadString(Key(name))); }
void HuntRun::SetList(std::string_view name, const std::vector<int>& list) {
    LocalSave().WriteString(Key(name), fmt::format("{}", fmt::join(list, ",")));
}

void HuntRun::Report(const char* action, int stage) const { ReportActivity(fmt::format("{}_open_chest", m_Card->metal), action, stage); }

// ---------------------------------------------------------------- where it stands

std::string HuntRun::GetJokerPositionString() const { return LocalSave().ReadString(Key(KEY_JOKER_POSITION)); }
bool HuntRun::IsTreasureHuntStarted() const { return !GetJokerPositionString().empty(); }
int HuntRun::GetTotalRound() const { return Config() ? Config()->rounds : 0; }
int HuntRun::GetUserCurrentRound() const { return LocalSave().ReadInt(Key(KEY_USER_ROUND), 1); }
bool HuntRun::IsJokerRound(int round) const { return std::ranges::count(SplitToIntList(GetJokerPositionString()), round); }
int HuntRun::GetCurrentJokerIndex() const { return LocalSave().ReadInt(Key(KEY_CURRENT_JOKER_INDEX)); }
bool HuntRun::UserCostDiamondAfterJoker() const { return LocalSave().ReadBool(Key(KEY_USER_COST_DIAMOND)); }
bool HuntRun::WaitsAtJoker() const { return GetCurrentJokerIndex() && !UserCostDiamondAfterJoker(); }

bool HuntRun::FitsTables() const {
    const int rounds = GetTotalRound(), round = GetUserCurrentRound();
    if (!rounds || int(List(KEY_REWARD_POSITION).size()) != rounds || round < 1 || round > rounds + 1) return false;
    auto canBeDrawn = [](const TreasureHuntRewardConfig* row) { return HuntDraw::Weight(row->probability) > 0; };
    for (int ahead = round; ahead <= rounds; ++ahead)
        if (std::ranges::none_of(GetRewardConfisOfRound(ahead), canBeDrawn)) return false;
    return GetUserRewardList().size() == List(KEY_USER_REWARD).size() && !Config()->ContinueCostDictionary.empty();
}

int HuntRun::GetContinueCostDiamond() const {
    if (!Config() || Config()->ContinueCostDictionary.empty()) return 0;
    const std::vector<int>& costs = Config()->ContinueCostDictionary;
    return costs[std::clamp(LocalSave().ReadInt(Key(KEY_TOUCH_JOKER_COUNT)), 1, int(costs.size())) - 1];
}

int HuntRun::GetRewardIndexOfRound(int round) const {
    const std::vector<int> order = List(KEY_REWARD_POSITION);
    if (round < 1 || round > int(order.size())) {
        Log::Error("奖励数据未生成,请检查");
        return 0;
    }
    return order[round - 1];
}

HuntPrizes HuntRun::GetRewardConfisOfRound(int round) const {
    HuntPrizes rows = Hunts().RewardConfigs(*m_Card);
    std::erase_if(rows, [index = GetRewardIndexOfRound(round)](auto* row) { return row->index != index; });
    return rows;
}

HuntPrizes HuntRun::GetUserRewardList() const {
    const HuntPrizes rows = Hunts().RewardConfigs(*m_Card);
    HuntPrizes won;
    for (int id : List(KEY_USER_REWARD))
        if (auto row = std::ranges::find(rows, id, &TreasureHuntRewardConfig::id); row != rows.end()) won.push_back(*row);
    return won;
}

// ---------------------------------------------------------------- its moves

bool HuntRun::StartTreasureHunt() {
    if (IsTreasureHuntStarted()) return false;
    const std::optional<int> count = Config() ? HuntDraw::JokerCount(*Config()) : std::nullopt;
    if (!count || Hunts().RewardConfigs(*m_Card).empty()) {
        Log::Error("StartTreasureHunt--->找不到配置");
        return false;
    }
    std::vector<int> jokers = std::exchange(Hunts().m_NextJokers, {});
    if (jokers.empty()) jokers = HuntDraw::PlaceJokers(GetTotalRound(), *count);
    if (jokers.empty()) return false;
    const std::vector<int> order = HuntDraw::RewardOrder(GetTotalRound());

    auto begin = [&] {
        SetList(KEY_JOKER_POSITION, jokers);
        SetList(KEY_REWARD_POSITION, order);
    };
    if (!Hunts().CostTicket(*m_Card, 1, begin)) return false;
    Log::Info("开宝箱活动:小丑数量------->:{}", *count);
    Log::Info("开宝箱活动:小丑位置------->:{}", fmt::join(jokers, ","));
    Log::Info("打印奖励------------>:{}", fmt::join(order, ","));
    Report("attend_event", 0);
    return true;
}

std::optional<HuntRun::Pick> HuntRun::PickBox(int box) {
    Pick pick{.round = GetUserCurrentRound(), .jokerBox = GetCurrentJokerIndex()};
    if (!IsTreasureHuntStarted() || IsWon() || WaitsAtJoker() || box == pick.jokerBox) return std::nullopt;

    if (IsJokerRound(pick.round) && !pick.jokerBox) {
        const bool saved = AllOrNothing::Write([&] {
            IncreaseUserTouchJokerCount();
            SetCurrentJokerIndex(box);
        });
        return saved ? std::optional(pick) : std::nullopt;
    }

    pick.others = GetRewardConfisOfRound(pick.round);
    pick.prize = HuntDraw::RandomUserReward(pick.others);
    if (!pick.prize) return std::nullopt;
    std::erase(pick.others, pick.prize);
    const bool saved = AllOrNothing::Write([&] {
        AddUserReward(*pick.prize);
        SetUserCurrentRound(pick.round + 1);
        SetCurrentJokerIndex(0);
        SetUserCostDiamondAfterJoker(false);
    });
    return saved ? std::optional(pick) : std::nullopt;
}

bool HuntRun::PayJoker() {
    const int price = GetContinueCostDiamond();
    auto paid = [&] { SetUserCostDiamondAfterJoker(true); };
    if (!WaitsAtJoker() || !Booking::Pay("hunt joker", {.diamonds = price}, paid)) return false;
    ReportPrice(Enum_ZraProConfig_ResSourceUse::夺宝活动消耗, {.diamonds = price});
    return true;
}

std::optional<HuntRun::Payout> HuntRun::PayOut() {
    if (!IsTreasureHuntStarted()) return std::nullopt;
    const int round = GetUserCurrentRound(), rounds = GetTotalRound();
    HuntPrizes prizes = GetUserRewardList();
    Reward all;
    for (auto* prize : prizes) all += prize->Gift();
    auto receipt = Booking::Give(fmt::format("prizes of {}", m_Theme->name), all, [&] { ResetDataByType(); });
    if (!receipt) return std::nullopt;
    ReportReward(Enum_ZraProConfig_ResSourceGet::夺宝活动获得, receipt->given);
    Report("get_resource", round < rounds ? round - 1 : rounds);
    return Payout{std::move(prizes), std::move(*receipt)};
}

void HuntRun::ResetDataByType() {
    AllOrNothing::Write([&] {
        for (auto name : {KEY_JOKER_POSITION, KEY_REWARD_POSITION, KEY_USER_REWARD, KEY_USER_ROUND, KEY_TOUCH_JOKER_COUNT,
                          KEY_CURRENT_JOKER_INDEX, KEY_USER_COST_DIAMOND})
            LocalSave().Delete(Key(name));
    });
}

// ---------------------------------------------------------------- what a move is made of

void HuntRun::AddUserReward(const TreasureHuntRewardConfig& prize) {
    std::vector<int> won = List(KEY_USER_REWARD);
    won.push_back(prize.id);
    SetList(KEY_USER_REWARD, won);
}

void HuntRun::IncreaseUserTouchJokerCount() {
    LocalSave().WriteInt(Key(KEY_TOUCH_JOKER_COUNT), LocalSave().ReadInt(Key(KEY_TOUCH_JOKER_COUNT)) + 1);
}

void HuntRun::SetUserCurrentRound(int round) { LocalSave().WriteInt(Key(KEY_USER_ROUND), round); }
void HuntRun::SetCurrentJokerIndex(int index) { LocalSave().WriteInt(Key(KEY_CURRENT_JOKER_INDEX), index); }
void HuntRun::SetUserCostDiamondAfterJoker(bool costed) { LocalSave().WriteBool(Key(KEY_USER_COST_DIAMOND), costed); }
