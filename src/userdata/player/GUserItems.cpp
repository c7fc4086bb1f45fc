// Items, boosters and lives of the main save.
#include "config/game/CD0_GConfig.h"
#include "engine/core/Log.h"
#include "foundation/core/YmEventDispatcher.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/Boosters.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/Progress.h"

using Item = GUserData::Item;
using Key = GUserData::Key;

namespace {
constexpr int LongestUnlimited = 72000; // 20 hours
constexpr int DelaySeconds = 5;         // a booster in play works on after its end
constexpr int Tolerance = 60;           // of clocks that are put right

constexpr std::string_view CountsFrom1970 = "KEY_THEW_OLD_VERSION_CHECKED"; // the end of infinite thew; an older version's from 2021
constexpr std::int64_t Year2021 = 1'609'459'200;

// Stamps of unlimited items count seconds from 2022, local time.
std::int64_t UnlimitedNow() { return std::int64_t((YmTimeSystem::GetCurrentDateTime() - GUserData::UnlimitedItemTime).TotalSeconds()); }
} // namespace

const DateTime GUserData::UnlimitedItemTime(2022, 1, 1);

// ---------------------------------------------------------------- items

bool GUserData::IsBaseItem(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster && booster->IsBase() && booster->item == item;
}
bool GUserData::IsBufItem(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster && booster->timed == item;
}
Item GUserData::GetRealItemEnum(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster ? booster->item : item;
}
Item GUserData::GetItemUnlimited(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster && booster->IsBase() ? booster->unlimited : item;
}
bool GUserData::IsItemUnlock(Item item) {
    const Booster* booster = Booster::Find(item);
    return booster && booster->IsOpen();
}

int GUserData::GetItemState(Item item) const {
    const int state = Get({int(Key::S_道具状态), int(item), 0, 2}, 0);
    const CD0_GConfig* unlock = state >= 1 ? nullptr : CD0_GConfig_Helper::Instance().GetCD0_GConfigItemUnlockInfo(item);
    if (!unlock) return state;
    const std::pair reached(GetConfigValueIntP1(Key::S_当前主线餐厅), GetConfigValueIntP1(Key::S_当前主线关卡));
    return reached >= std::pair(unlock->p2_vint + 10000, unlock->p3_vint + 2000000) ? -1 : state;
}

// ---------------------------------------------------------------- timed forms

void GUserData::AddItemBuf(Item item, int seconds) {
    if (IsBufItem(item)) AddConfigValueIntP2(Key::道具限时参数, int(item), seconds);
    else AddItemUnlimited(item, seconds);
}
void GUserData::SetItemBuff(Item item, int seconds) {
    if (IsBufItem(item)) SetConfigValueIntP2(Key::道具限时参数, int(item), seconds);
    else SetItemUnlimited(item, seconds);
}
int GUserData::GetItemBufSeconds(Item item) {
    if (IsBufItem(item)) return GetConfigValueIntP2(Key::道具限时参数, int(item));
    const Booster* booster = Booster::Find(item);
    if (item != Item::积分翻倍_秒 && (!booster || !booster->IsBase() || booster->unlimited != item)) return 0;
    Period* period = Unlimited(item);
    return period ? int(period->time.Left()) : 0;
}
std::vector<Item> GUserData::GetItemBufList() {
    std::vector<Item> running;
    for (const Booster& booster : Booster::All())
        if (booster.timed != Item{} && GetItemBufSeconds(booster.timed) > 0) running.push_back(booster.timed);
    return running;
}
void GUserData::ClearItemBufList() {
    for (const Booster& booster : Booster::All())
        if (booster.timed != Item{}) SetItemBuff(booster.timed, 0);
}

// ---------------------------------------------------------------- bought time

// A period as it was saved in UTC. Where the save holds another local stamp than it was made for, that one counts: it comes
// from another installation or an older version.
GUserData::Period* GUserData::KnownPeriod(int id, int localEnd) const {
    auto known = m_Periods.find(id);
    if (known != m_Periods.end() && known->second.localEnd == localEnd) return &known->second;
    std::string text = File().ReadString(fmt::format("utc.{}", id));
    size_t rest = text.find(' ');
    if (rest == text.npos || text.substr(0, rest) != std::to_string(localEnd)) return nullptr;
    auto time = BoughtTime::FromText(text.substr(rest + 1));
    return time ? &(m_Periods[id] = {*time, localEnd}) : nullptr;
}
void GUserData::SavePeriod(int id, const BoughtTime& time, int localEnd) {
    m_Periods[id] = {time, localEnd};
    GetDataBase()->WriteString(fmt::format("utc.{}", id), fmt::format("{} {}", localEnd, time.ToText()));
}

void GUserData::FollowPhone(int id, Period& period) {
    if (!period.time.PhoneWasSet()) return;
    period.time.See();
    SavePeriod(id, period.time, period.localEnd);
}

static bool IsTooLong(BoughtTime& time) { return time.Left() > LongestUnlimited + Tolerance; }
static bool MadeByAClock(BoughtTime& time) { return IsTooLong(time) || time.TurnedBack(); } // such time doesn't count

static Item UnlimitedForm(Item item) { // none for items without one
    if (item == Item::积分翻倍_秒) return item;
    const Booster* booster = Booster::Find(item);
    return booster ? booster->unlimited : Item{};
}

GUserData::Period* GUserData::Unlimited(Item unlimited) const {
    int end = Get({int(Key::道具无限参数), int(unlimited), 0, 2}, 0);
    if (end <= 0) return nullptr;
    if (Period* known = KnownPeriod(int(unlimited), end)) return known;
    std::int64_t now = UnlimitedNow(), left = std::min<std::int64_t>(end - now, LongestUnlimited);
    BoughtTime time = BoughtTime::FromLocal(left, now - Get({int(Key::道具无限时间戳), int(unlimited), 0, 2}, 0));
    return &(m_Periods[int(unlimited)] = {time, end});
}

void GUserData::StartUnlimited(Item unlimited, std::int64_t seconds) {
    seconds = std::min<std::int64_t>(seconds, LongestUnlimited);
    std::int64_t now = UnlimitedNow();
    SetConfigValueIntP2(Key::道具无限参数, int(unlimited), int(now + seconds));
    SetConfigValueIntP2(Key::道具无限时间戳, int(unlimited), int(now));
    SavePeriod(int(unlimited), BoughtTime::FromNow(seconds), int(now + seconds));
}

void GUserData::AddItemUnlimited(Item item, int seconds) {
    Item unlimited = UnlimitedForm(item);
    if (unlimited == Item{}) return;
    Period* running = Unlimited(unlimited);
    StartUnlimited(unlimited, seconds + (running && !MadeByAClock(running->time) ? std::max<std::int64_t>(0, running->time.Left()) : 0));
}
void GUserData::SetItemUnlimited(Item item, int seconds) {
    if (Item unlimited = UnlimitedForm(item); unlimited != Item{}) StartUnlimited(unlimited, seconds);
}

void GUserData::ClearItemUnlimitedById(Item unlimited) {
    SetConfigValueIntP2(Key::道具无限参数, int(unlimited), 0);
    SetConfigValueIntP2(Key::道具无限时间戳, int(unlimited), 0);
}

DateTime GUserData::GetItemUnlimitedDateTime(Item item) const {
    Item unlimited = UnlimitedForm(item);
    Period* period = unlimited == Item{} ? nullptr : Unlimited(unlimited);
    const bool runs = period && !MadeByAClock(period->time) && period->time.Left() >= 0;
    return runs ? DateTime::FromUnix(double(period->time.End())).ToLocal() : UnlimitedItemTime;
}

bool GUserData::HaveItemUnlimited(Item item, bool uiMode) const {
    Item unlimited = UnlimitedForm(item);
    Period* period = unlimited == Item{} ? nullptr : Unlimited(unlimited);
    return period && !MadeByAClock(period->time) && period->time.Left() > (uiMode ? 0 : -DelaySeconds);
}

std::vector<Item> GUserData::GetItemUnlimitedList() {
    std::vector<Item> running;
    for (const Booster& booster : Booster::All())
        if (Period* period = booster.IsBase() ? Unlimited(booster.unlimited) : nullptr; period && period->time.Left() > -DelaySeconds)
            running.push_back(booster.unlimited);
    return running;
}

// ---------------------------------------------------------------- thew

int GUserData::MaxThewValue() const {
    auto* limit = Service<ThewLimit>::Get();
    return limit ? limit->MaxThew() : 5;
}
void GUserData::SetCurrentThewValue(int thew) {
    if (thew >= 0 && thew <= MaxThewValue()) SetConfigValueIntP1(Key::S_体力, thew);
}
void GUserData::CostIthew(int value) {
    if (!IsIthewInInfinite()) YmEventDispatcher::Instance().DoEventAction(int(Enum_CD0_GConfig_event::添加体力), -std::abs(value));
}
void GUserData::IncreaseTempThewCostValue() {
    if (!IsIthewInInfinite()) GetDataBase()->WriteInt("KEY_TEMP_THEW_COST_VALUE", GetTempThewCostValue() + 1);
}
void GUserData::SubtractTempThewCostValue() {
    if (!IsIthewInInfinite()) GetDataBase()->WriteInt("KEY_TEMP_THEW_COST_VALUE", std::max(0, GetTempThewCostValue() - 1));
}

// ---------------------------------------------------------------- infinite thew

std::int64_t GUserData::GetInfiniteRefreshTimeStamp() const { return std::atoll(GetConfigValueStringP1(Key::无限体力刷新时间).c_str()); }

GUserData::Period& GUserData::InfiniteThew() const {
    constexpr int id = int(Key::无限体力状态到期时间戳);
    int end = GetConfigValueIntP1(Key::无限体力状态到期时间戳);
    if (end && !File().ReadBool(CountsFrom1970)) end = int(std::min(end + Year2021, std::int64_t(INT32_MAX)));
    if (Period* known = KnownPeriod(id, end)) return *known;
    std::int64_t now = YmTimeSystem::GetTimeStamp();
    return m_Periods[id] = {BoughtTime::FromLocal(end - now, now - GetInfiniteRefreshTimeStamp()), end};
}

int GUserData::GetIthewTimeSeconds() const {
    Period& period = InfiniteThew();
    return period.localEnd && !period.time.TurnedBack() ? int(std::max<std::int64_t>(0, period.time.Left())) : 0;
}

void GUserData::AddIthewTime(int seconds, bool fromPurchase) {
    Period& running = InfiniteThew();
    if (fromPurchase) {
        SetPurchaseUlimitedThewStatus(true);
        ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo(fmt::format("用户购买无限体力:{}秒", seconds / 60));
    }
    std::int64_t left = running.localEnd && !running.time.TurnedBack() ? std::max<std::int64_t>(0, running.time.Left()) : 0;
    std::int64_t now = YmTimeSystem::GetTimeStamp();
    int end = int(std::min<std::int64_t>(now + left + seconds, INT32_MAX));
    ClearTempThewCostValue();
    SetConfigValueIntP1(Key::S_体力, std::min(GetThew(), MaxThewValue())); // one more may have come beside the reserved one
    if (!GetDataBase()->ReadBool(CountsFrom1970)) GetDataBase()->WriteBool(CountsFrom1970, true);
    SetConfigValueIntP1(Key::无限体力状态到期时间戳, end);
    SetConfigValueStringP1(Key::无限体力刷新时间, std::to_string(now));
    SavePeriod(int(Key::无限体力状态到期时间戳), BoughtTime::FromNow(end - now), end);
}

// ---------------------------------------------------------------- the end of both

void GUserData::EndWhatIsOver() {
    if (!YmTimeSystem::IsSettled()) return;
    for (const Booster& booster : Booster::All())
        if (booster.IsBase()) TurnUnlimited(booster.unlimited);
    TurnUnlimited(Item::积分翻倍_秒);

    Period& thew = InfiniteThew();
    if (IsIthewInInfinite()) return FollowPhone(int(Key::无限体力状态到期时间戳), thew);
    if (thew.time.WaitsForServer()) return;
    const bool bought = GetPurchaseuUlimitedThewStatus();
    if (bought) SetPurchaseUlimitedThewStatus(false);
    if (!thew.localEnd || thew.time.TurnedBack()) return; // one that waits for its clock stays
    SetConfigValueIntP1(Key::无限体力状态到期时间戳, 0);
    ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo(
        fmt::format("清空用户无限体力，是否为内购无限体力:{}", bought ? "True" : "False"));
}

void GUserData::TurnUnlimited(Item unlimited) {
    Period* period = Unlimited(unlimited);
    if (!period) return;
    const std::int64_t left = period->time.Left();
    const bool runs = left > -DelaySeconds && !MadeByAClock(period->time);
    if (!runs && period->time.WaitsForServer()) return; // the phone's clock alone ends nothing that the server's has measured
    if (!MadeByAClock(period->time)) {
        if (left <= -DelaySeconds) return ClearItemUnlimitedById(unlimited); // or a clock that is turned back begins it again
        if (period->time.Unseen() < Tolerance) return FollowPhone(int(unlimited), *period);
        period->time.See(); // once a minute, so that nothing that was used up comes back
        return SavePeriod(int(unlimited), period->time, period->localEnd);
    }
    if (IsTooLong(period->time)) Log::Warning("玩家作弊，无限道具时间：{}, {}秒", TextOf(unlimited), left);
    else
        Log::Warning("玩家作弊，往前调时间了！{}, {}秒,时间:{},当前:{}", TextOf(unlimited), left,
                     YmTimeSystem::GetCurrentDateTime().AddSeconds(-double(period->time.Unseen())).Text("yyyy-MM-dd HH:mm"),
                     YmTimeSystem::GetCurrentDateTime().Text("yyyy-MM-dd HH:mm"));
    ClearItemUnlimitedById(unlimited);
}
