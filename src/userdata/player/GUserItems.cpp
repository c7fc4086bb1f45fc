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

constexpr std::string_view CountsFrom1970 = "KEY_THEW_OLD_VERSION_CHECKED"; // the end of infinite thew; an older version's from 2021
constexpr std::int64_t Year2021 = 1'609'459'200;

// Stamps of unlimited items count seconds from 2022, local time.
std::int64_t UnlimitedNow() { return std::int64_t((YmTimeSystem::GetCurrentDateTime() - GUserData::UnlimitedItemTime).TotalSeconds()); }

std::int64_t Rest(const BoughtTime& time) { return std::max<std::int64_t>(0, time.Left()); } // also while it waits for its clock
int SecondsOf(const BoughtTime& time) { return time.Waits() ? 0 : int(Rest(time)); }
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
    return SecondsOf(Unlimited(item));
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
BoughtTime GUserData::Bought(int id, int localEnd, std::int64_t left, std::int64_t sinceSeen) const {
    Period& period = m_Periods[id]; // none at first, as for the stamp 0
    if (period.localEnd == localEnd) return period.time;
    const std::string text = File().ReadString(fmt::format("utc.{}", id)), stamp = fmt::format("{} ", localEnd);
    const auto saved = text.starts_with(stamp) ? BoughtTime::FromText(text.substr(stamp.size())) : std::nullopt;
    period = {saved ? *saved : BoughtTime::FromLocal(left, sinceSeen), localEnd};
    return period.time;
}
void GUserData::SaveBought(int id, int localEnd, const BoughtTime& time) {
    m_Periods[id] = {time, localEnd};
    GetDataBase()->WriteString(fmt::format("utc.{}", id), fmt::format("{} {}", localEnd, time.ToText()));
}

static Item UnlimitedForm(Item item) { // none for items without one
    if (item == Item::积分翻倍_秒) return item;
    const Booster* booster = Booster::Find(item);
    return booster ? booster->unlimited : Item{};
}

BoughtTime GUserData::Unlimited(Item unlimited) const {
    const int end = std::max(0, Get({int(Key::道具无限参数), int(unlimited), 0, 2}, 0));
    const int seen = Get({int(Key::道具无限时间戳), int(unlimited), 0, 2}, 0);
    const std::int64_t now = UnlimitedNow();
    return Bought(int(unlimited), end, std::min<std::int64_t>(end - now, LongestUnlimited), now - seen);
}

void GUserData::StartUnlimited(Item unlimited, std::int64_t seconds) {
    seconds = std::min<std::int64_t>(seconds, LongestUnlimited);
    std::int64_t now = UnlimitedNow();
    SetConfigValueIntP2(Key::道具无限参数, int(unlimited), int(now + seconds));
    SetConfigValueIntP2(Key::道具无限时间戳, int(unlimited), int(now));
    SaveBought(int(unlimited), int(now + seconds), BoughtTime::FromNow(seconds));
}

void GUserData::AddItemUnlimited(Item item, int seconds) {
    if (Item unlimited = UnlimitedForm(item); unlimited != Item{}) StartUnlimited(unlimited, seconds + Rest(Unlimited(unlimited)));
}
void GUserData::SetItemUnlimited(Item item, int seconds) {
    if (Item unlimited = UnlimitedForm(item); unlimited != Item{}) StartUnlimited(unlimited, seconds);
}

void GUserData::ClearItemUnlimitedById(Item unlimited) {
    SetConfigValueIntP2(Key::道具无限参数, int(unlimited), 0);
    SetConfigValueIntP2(Key::道具无限时间戳, int(unlimited), 0);
}

DateTime GUserData::GetItemUnlimitedDateTime(Item item) const {
    const int left = SecondsOf(Unlimited(UnlimitedForm(item)));
    return left ? YmTimeSystem::GetCurrentDateTime().AddSeconds(left) : UnlimitedItemTime;
}

bool GUserData::HaveItemUnlimited(Item item, bool uiMode) const {
    const BoughtTime time = Unlimited(UnlimitedForm(item));
    return !time.Waits() && time.Left() > (uiMode ? 0 : -DelaySeconds);
}

std::vector<Item> GUserData::GetItemUnlimitedList() {
    std::vector<Item> running;
    for (const Booster& booster : Booster::All())
        if (booster.IsBase() && HaveItemUnlimited(booster.unlimited)) running.push_back(booster.unlimited);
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

BoughtTime GUserData::InfiniteThew() const {
    int end = GetConfigValueIntP1(Key::无限体力状态到期时间戳);
    if (end && !File().ReadBool(CountsFrom1970)) end = int(std::min(end + Year2021, std::int64_t(INT32_MAX)));
    const std::int64_t now = YmTimeSystem::GetTimeStamp();
    return Bought(int(Key::无限体力状态到期时间戳), end, end - now, now - GetInfiniteRefreshTimeStamp());
}

int GUserData::GetIthewTimeSeconds() const { return SecondsOf(InfiniteThew()); }

void GUserData::AddIthewTime(int seconds, bool fromPurchase) {
    if (fromPurchase) {
        SetPurchaseUlimitedThewStatus(true);
        ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo(fmt::format("用户购买无限体力:{}秒", seconds / 60));
    }
    std::int64_t now = YmTimeSystem::GetTimeStamp();
    int end = int(std::min<std::int64_t>(now + Rest(InfiniteThew()) + seconds, INT32_MAX));
    ClearTempThewCostValue();
    SetConfigValueIntP1(Key::S_体力, std::min(GetThew(), MaxThewValue())); // one more may have come beside the reserved one
    if (!GetDataBase()->ReadBool(CountsFrom1970)) GetDataBase()->WriteBool(CountsFrom1970, true);
    SetConfigValueIntP1(Key::无限体力状态到期时间戳, end);
    SetConfigValueStringP1(Key::无限体力刷新时间, std::to_string(now));
    SaveBought(int(Key::无限体力状态到期时间戳), end, BoughtTime::FromNow(end - now));
}

// ---------------------------------------------------------------- the end of both

void GUserData::EndWhatIsOver() {
    if (!YmTimeSystem::IsSettled()) return;
    auto turn = [this](Item unlimited) {
        if (SeeBought(int(unlimited), Unlimited(unlimited)))
            ClearItemUnlimitedById(unlimited); // or a clock that is turned back begins it again
    };
    for (const Booster& booster : Booster::All())
        if (booster.IsBase()) turn(booster.unlimited);
    turn(Item::积分翻倍_秒);

    if (!SeeBought(int(Key::无限体力状态到期时间戳), InfiniteThew())) return;
    const bool bought = GetPurchaseuUlimitedThewStatus();
    if (bought) SetPurchaseUlimitedThewStatus(false);
    SetConfigValueIntP1(Key::无限体力状态到期时间戳, 0);
    ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo(
        fmt::format("清空用户无限体力，是否为内购无限体力:{}", bought ? "True" : "False"));
}

// Saves how far it has run, so that nothing that was used up comes back.
bool GUserData::SeeBought(int id, BoughtTime time) {
    const int localEnd = m_Periods[id].localEnd;
    if (time.See()) SaveBought(id, localEnd, time);
    return localEnd && time.IsOver(DelaySeconds);
}
