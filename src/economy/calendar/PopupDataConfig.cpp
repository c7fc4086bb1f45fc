#include "economy/calendar/PopupDataConfig.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/calendar/UserGameCountManager.h"
#include "engine/core/Log.h"
#include "foundation/core/Lists.h"
#include "foundation/saves/SaveFileState.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SavedStamp.h"

#include <sstream>

using namespace Stamps;

namespace {

constexpr std::string_view StartKey = "CountDownRecordPrefix", DisplayDayKey = "KeyDailyDisplayTimestampPrefix",
                           DisplayCountKey = "KeyDailyDisplayCountPrefix", IntervalKey = "KeyLastPopupIntervalTimestampPrefix",
                           FinishedKey = "ActivityFinishedKeyPrefix", FinishedAtKey = "ActivityFinishedTimestampPrefix";
constexpr std::string_view DatePattern = "yyyyMMdd";

Stamp Now() { return YmTimeSystem::GetTimeStamp(); }

// One before 1970 is damage, and counts for none.
Stamp Read(const std::string& key) { return std::max<Stamp>(0, MainSave().ReadLong(key)); }
void WriteChanged(const std::string& key, Stamp stamp) {
    if (Read(key) != stamp) MainSave().WriteLong(key, stamp);
}

// Its time runs on through a flight; the starts of other rows are days of the calendar.
bool BeginsWhenShown(const PopupColumns& row) { return !RefreshCycle::Of(row.DisplayRefreshType_enum) && row.count_down > 0; }

std::vector<std::optional<int>> Numbers(const std::string& text, char between) {
    std::vector<std::optional<int>> numbers;
    std::istringstream list(text);
    for (std::string part; std::getline(list, part, between);) numbers.push_back(ReadNumber(part));
    return numbers;
}

std::optional<Stamp> ReadDate(const std::string& text) {
    auto date = text.size() == DatePattern.size() ? DateTime::Parse(text, DatePattern) : std::nullopt;
    return date ? std::optional(Of(*date)) : std::nullopt;
}

} // namespace

void PopupColumns::Describe(Fields& f) {
    f("id", &id), f("ref_product_id", &ref_product_id), f("PopupType", &PopupType_enum), f("remotePackName", &remotePackName);
    f("count_down", &count_down), f("priority", &priority), f("DisplayRefreshType", &DisplayRefreshType_enum);
    f("AvailableChannel", &AvailableChannel_enum), f("autoTime", &autoTime), f("resourceName", &resourceName);
    f("availableDate", &availableDate), f("expireDate", &expireDate), f("weeksControl", &weeksControl);
    f("availableLevel", &availableLevel), f("enterFightCount", &enterFightCount), f("needAutoPopup", &needAutoPopup);
    f("displayCountPerSession", &displayCountPerSession), f("displayCountPerDay", &displayCountPerDay), f("popupInterval", &popupInterval);
    f("FloatPriority", &FloatPriority), f("adt", &adt), f("FloatPosition", &FloatPosition_enum);
    f("displayOnLevelPage", &displayOnLevelPage), f("pt", &pt), f("pt11", &pt11), f("pt11t", &pt11t_enum);
    f("ps1", &ps1), f("ps2", &ps2), f("ps3", &ps3), f("ps4", &ps4), f("pw", &pw), f("p1", &p1), f("pn", &pn), f("pn11", &pn11);
}

PopupDataConfig::PopupDataConfig(PopupColumns columns, PopupEntry* entry, std::optional<PopupWindow> window)
    : PopupColumns(std::move(columns)), m_Entry(entry), m_Window(std::move(window)) {
    for (auto day : Numbers(adt, ',')) {
        if (day && *day >= 0 && *day <= 7) m_Weekdays |= 1u << *day % 7;
        else m_Fault = fmt::format("数据配置错误! \"{}\" are no weekdays", adt);
    }
    auto parts = Numbers(availableLevel, '-');
    m_HasLevel = parts.size() >= 4;
    if (m_HasLevel && std::ranges::count(parts, std::optional<int>()))
        m_Fault = fmt::format("关卡数据配置错误! \"{}\" is no level", availableLevel);
    parts.resize(4);
    m_Level = {parts[0].value_or(0), parts[1].value_or(0), parts[2].value_or(0), parts[3].value_or(0)};
    for (const std::string& date : {availableDate, expireDate})
        if (date.size() == DatePattern.size() && !ReadDate(date)) m_Fault = fmt::format("数据配置错误! \"{}\" is no date", date);
    if (m_Window && !m_Window->HoldsADay()) m_Fault = "数据配置错误! its window holds no day";
    TakeDates();
}

std::string PopupDataConfig::Key(std::string_view prefix) const { return fmt::format("{}{}", prefix, id); }
PopupEntry& PopupDataConfig::Entry() const { return m_Entry ? *m_Entry : PopupEntry::General(); }
std::string PopupDataConfig::GetPopupResourcePath() const { return Entry().PopupKey(*this); }
std::string PopupDataConfig::GetFloatResourcePath() const { return Entry().IconKey(*this); }

bool PopupDataConfig::TakesPart() const {
    if (!m_Entry || !PopupManager::Instance().Admits(*this)) return false;
    if (!m_Fault.empty() && !std::exchange(m_FaultLogged, true)) Log::Error("PopupDataConfig row {}: {}", id, m_Fault);
    return m_Fault.empty();
}

int PopupDataConfig::CountDown() const { return Entry().CountDown(*this); }
Stamp PopupDataConfig::GetCountDownStartTime() const { return Entry().CountDownStart(*this); }
Stamp PopupDataConfig::GetLeftCountDownTime() const { return Entry().LeftTime(*this); }
bool PopupDataConfig::IsActivityInAvailableDate() const { return Entry().InDateWindow(*this); }
bool PopupDataConfig::IsAvailable(bool needCheckEnterFightCount) const {
    bool available = false;
    if (TakesPart()) Safely(resourceName, [&] { available = Entry().IsAvailable(*this, needCheckEnterFightCount); });
    return available;
}
bool PopupDataConfig::IsOver() const { return !IsAvailable() && GetCountDownStartTime() <= Now(); }

// ---------------------------------------------------------------- gates

bool PopupDataConfig::GeneralAvailable(bool needCheckEnterFightCount) const {
    if (IsBought() && Entry().EndsWhenBought(*this)) return false;
    bool open = IsProductInAvailableLevel() && IsProductInAvailableChannel() && IsActivityInAvailableDate() &&
                (!needCheckEnterFightCount || CheckAvailableCountFromLevel()) && !IsActivityFinished() && CheckWeeksControlAvailable() &&
                IsAvailableWeekDay();
    if (!open) return false;
    const int hours = CountDown();
    if (hours < 1) return true;
    const Stamp start = GetCountDownStartTime(), now = Now();
    if (start > now + Day) return false; // until the clock is settled, and the start mended
    if (now < start + hours * Hour || m_HeldOpen) return true;
    const RefreshCycle* cycle = Cycle();
    if (!cycle) return start == 0;
    if (cycle->HasCome(start, now)) return false; // the next round waits for its turn
    return cycle->meanwhile == RefreshCycle::Meanwhile::Open;
}

bool PopupDataConfig::IsBought() const {
    auto* shop = Service<PlayerShop>::Get();
    const ShopDataConfig* product = shop && !ref_product_id.empty() ? shop->GetProductByProductID(ref_product_id) : nullptr;
    return product && shop->IsPurchased(*product);
}

bool PopupDataConfig::IsProductInAvailableLevel() const {
    auto* map = Service<MapProgress>::Get();
    return !m_HasLevel || (map ? map->GetLevelStarNum(m_Level.world, m_Level.kitchen, m_Level.level) : 0) >= m_Level.stars;
}

bool PopupDataConfig::IsProductInAvailableChannel() const {
    using enum Enum_PopupDataConfig_AvailableChannel;
    switch (AvailableChannel_enum) {
    case CN:
    case CN_WITHOUT_WX: return YmGameConfigManager::Instance().IsChannelCN();
    case OVERSEA: return !YmGameConfigManager::Instance().IsChannelCN();
    case WX: return false;
    }
    return true;
}

bool PopupDataConfig::GeneralDateWindow() const {
    auto begin = DatesBegin(), end = DatesEnd();
    return (!begin || Now() >= *begin) && (!end || Now() <= *end);
}

bool PopupDataConfig::CheckAvailableCountFromLevel() const {
    return enterFightCount < 1 || UserGameCountManager::Instance().GetUserEnterFightCount(availableLevel) >= enterFightCount;
}

bool PopupDataConfig::CheckWeeksControlAvailable() const {
    constexpr std::int64_t TicksAWeek = 7 * Day * TimeSpan::TicksASecond; // year 1 began on a Monday
    return weeksControl < 1 || (YmTimeSystem::GetCurrentDateTime().ticks / TicksAWeek + 1) % weeksControl == 0;
}

bool PopupDataConfig::IsAvailableWeekDay() const { return adt.empty() || IsOn(m_Weekdays, Now()); }

bool PopupDataConfig::IsActiveWin(int world, int kitchen, int level, int star) const {
    return m_Level.world < world || m_Level.kitchen < kitchen || m_Level.level < level || m_Level.stars < star;
}

// ---------------------------------------------------------------- time

std::optional<Stamp> PopupDataConfig::DatesBegin() const { return ReadDate(availableDate); }
std::optional<Stamp> PopupDataConfig::DatesEnd() const {
    auto last = ReadDate(expireDate);
    return last ? std::optional(*last + Day) : std::nullopt;
}

int PopupDataConfig::GeneralCountDown() const {
    if (count_down) return count_down;
    auto begin = DatesBegin(), end = DatesEnd();
    return begin && end ? int(std::max<Stamp>(0, *end - *begin) / Hour) : 0;
}

Stamp PopupDataConfig::StoredStart() const {
    const Stamp stored = Read(Key(StartKey));
    return stored && BeginsWhenShown(*this) ? Of(SavedStamp(Key(StartKey)).Local()) : stored;
}
void PopupDataConfig::UpdateCountDownStartTime(Stamp stamp) {
    if (BeginsWhenShown(*this)) SavedStamp(Key(StartKey)).Set(stamp ? Now() - stamp : 0);
    else WriteChanged(Key(StartKey), stamp ? stamp : Now());
}
void PopupDataConfig::ClearCountDownStartTime() { SavedStamp(Key(StartKey)).Clear(); }

Stamp PopupDataConfig::GeneralLeftTime() const {
    Stamp start = GetCountDownStartTime();
    Stamp left = CountDown() * Hour + (start ? start : NewStart()) - Now();
    return adt.empty() ? left : std::min(left, GetAvailableWeekDayLeftTime());
}

// To the end of the run of days that today belongs to, or of the next one; a week at most.
Stamp PopupDataConfig::GetAvailableWeekDayLeftTime() const {
    if (!m_Weekdays) return 0;
    Stamp now = Now(), end = FirstAfter(m_Weekdays, now - Day);
    while (IsOn(m_Weekdays, end) && end < Midnight(now) + 7 * Day) end += Day;
    return end - now;
}

// Within a day it was a flight west, and the round goes on.
void PopupDataConfig::AdjustUserData() {
    const Stamp latest = Now() + Day;
    if (BeginsWhenShown(*this)) SavedStamp(Key(StartKey)).Mend();
    else if (StoredStart() > latest) UpdateCountDownStartTime(NewStart());
    const Stamp finished = Read(Key(FinishedAtKey)), end = DatesEnd().value_or(StoredStart() + CountDown() * Hour);
    if (finished <= latest) return;
    if (Now() < end && end <= finished) ResetActivityFinishStatus(); // its time was up by that clock, and isn't yet
    else MainSave().WriteLong(Key(FinishedAtKey), Now());
}

// ---------------------------------------------------------------- its rounds

void PopupDataConfig::TurnRound() {
    if (!TakesPart()) return;
    Safely(resourceName, [&] {
        if (!YmTimeSystem::IsNetworkTimeValid() && !Entry().TrustsPhone(*this)) return;
        TakeDates();
        if (YmTimeSystem::IsNetworkTimeValid()) AdjustUserData(); // or a phone that is slow for one start would end the round
        FollowWindow();
        Entry().TurnRound(*this);
    });
}

void PopupDataConfig::GeneralTurn() {
    m_HeldOpen = false;
    if ((IsBought() && Entry().EndsWhenBought(*this)) || !IsProductInAvailableLevel() || !IsProductInAvailableChannel()) return;
    ExpireFinish();
    if (auto end = DatesEnd(); end && Now() > *end && !IsActivityInAvailableDate() && !IsActivityFinished()) SetActivityFinished();
    if (!IsActivityInAvailableDate() || IsActivityFinished() || !CheckWeeksControlAvailable() || !IsAvailableWeekDay()) return;

    const Stamp start = GetCountDownStartTime(), now = Now();
    if (CountDown() < 1 || now < start + CountDown() * Hour) return;
    const RefreshCycle* cycle = Cycle();
    if (cycle && cycle->HasCome(start, now)) Restart();
    else if (!count_down && DatesBegin() && DatesEnd() && (!cycle || cycle->meanwhile == RefreshCycle::Meanwhile::Holds))
        UpdateCountDownStartTime(*DatesBegin());
}

void PopupDataConfig::BeginWhenShown() {
    if (BeginsWhenShown(*this) && !GetCountDownStartTime() && YmTimeSystem::IsSettled()) UpdateCountDownStartTime(NewStart());
}

Stamp PopupDataConfig::NewStart() const {
    if (!autoTime) return Now();
    return Cycle() ? Cycle()->AlignedStart(Now()) : Midnight(Now());
}

// The new start and the entry's resets are saved together: no round begins with the old one's progress.
void PopupDataConfig::Restart() {
    AllOrNothing::Write([&] {
        const auto answer = Entry().BeforeRestart(*this);
        m_HeldOpen = answer == PopupEntry::Round::StaysOpen;
        if (answer != PopupEntry::Round::Restarts) return;
        const bool startWasLost = !GetCountDownStartTime() && SaveFileState::AnyIncomplete(); // then what other files hold is this round's
        UpdateCountDownStartTime(NewStart());
        if (!startWasLost) Entry().AfterRestart(*this);
    });
}

void PopupDataConfig::TakeDates() {
    auto dates = m_Window ? m_Window->LatestBegun(Now()) : std::nullopt;
    if (!dates) return;
    availableDate = dates->first.Text(DatePattern);
    expireDate = dates->last.Text(DatePattern);
}

void PopupDataConfig::FollowWindow() {
    if (!m_Window) return;
    auto older = [begin = DatesBegin().value_or(0)](Stamp stamp) { return stamp && stamp < begin; };
    if (!older(StoredStart()) && !older(Read(Key(FinishedAtKey)))) return;
    AllOrNothing::Write([&] {
        ClearCountDownStartTime();
        ResetActivityFinishStatus();
        Entry().AfterRestart(*this);
    });
}

// ---------------------------------------------------------------- finished

bool PopupDataConfig::IsActivityFinished() const { return MainSave().ReadBool(Key(FinishedKey)) && Read(Key(FinishedAtKey)); }

void PopupDataConfig::ExpireFinish() {
    const RefreshCycle* cycle = Cycle();
    if (!IsActivityFinished() || !cycle || !cycle->endsFinish || Entry().StaysFinished(*this)) return;
    if (!cycle->HasCome(Read(Key(FinishedAtKey)), Now())) return;
    AllOrNothing::Write([&] {
        ResetActivityFinishStatus();
        Entry().OnFinishExpired(*this);
    });
}

void PopupDataConfig::SetActivityFinished() {
    AllOrNothing::Write([&] {
        Entry().OnFinished(*this);
        MainSave().WriteBool(Key(FinishedKey), true);
        MainSave().WriteLong(Key(FinishedAtKey), Now());
    });
}

void PopupDataConfig::ResetActivityFinishStatus() {
    MainSave().WriteBool(Key(FinishedKey), false);
    MainSave().Delete(Key(FinishedAtKey));
}

// ---------------------------------------------------------------- displays

bool PopupDataConfig::IsDailyDisplayCountAvailable() const {
    return displayCountPerDay == 0 || MainSave().ReadInt(Key(DisplayCountKey)) < displayCountPerDay ||
           DayNumber(Read(Key(DisplayDayKey))) != DayNumber(Now());
}

bool PopupDataConfig::IsPopupIntervalAvailable() const {
    return popupInterval == 0 || DayNumber(Now()) - DayNumber(Read(Key(IntervalKey))) >= popupInterval;
}

void PopupDataConfig::UpdateDailyDisplayTimestamp() {
    if (displayCountPerSession) ++m_SessionDisplays;
    if (!displayCountPerDay) return;
    Stamp today = Midnight(Now());
    int before = Read(Key(DisplayDayKey)) == today ? MainSave().ReadInt(Key(DisplayCountKey)) : 0;
    MainSave().WriteInt(Key(DisplayCountKey), before + 1);
    WriteChanged(Key(DisplayDayKey), today);
}

void PopupDataConfig::UpdatePopupIntervalAvailable() {
    if (popupInterval) WriteChanged(Key(IntervalKey), Midnight(Now()));
}

void PopupDataConfig::ClearDailyDisplayCount() { MainSave().WriteInt(Key(DisplayCountKey), 0); }
