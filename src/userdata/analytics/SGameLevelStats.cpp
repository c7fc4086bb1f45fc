/*
 * Keeps counters under text keys built from the counter's number and its sub-ids. Change works out
 * the key and the amount, then updates the value, its database if it has one, and a separate count
 * for this run. Counters of the running level live in memory; Submit adds them to the lasting
 * totals, and ClearLvData drops them. Reads and writes of daily counters go through Daily(), which
 * first checks whether a new day has begun.
 */
#include "userdata/analytics/SGameLevelStats.h"

#include "platform/clock/YmTimeSystem.h"

using Stat = SGameLevelStats::Stat;

namespace {
constexpr int twoParts[] = {1010, 2304, 2308, 2312, 3201, 3202, 9002, 9010, 9011, 9012, 9023};
constexpr int threeParts[] = {2101, 2102, 2103, 2201, 2202, 9001, 9013, 9022};
constexpr int daily[] = {9001, 9010};

template <size_t N>
bool Has(const int (&list)[N], Stat st) {
    return std::ranges::find(list, int(st)) != std::end(list);
}
bool InLevel(Stat st) { return int(st) >= 1001 && int(st) <= 1010; }

void EraseAll(std::map<std::string, int, std::less<>>& values, const std::string& start) {
    std::erase_if(values, [&](auto& entry) { return entry.first.starts_with(start); });
}
} // namespace

// The level's counters, 1001 to 1010, and the two named here never reach a file.
bool SGameLevelStats::CanReadWriteDB(Stat st) { return !InLevel(st) && int(st) != 2201 && int(st) != 2202; }
bool SGameLevelStats::ReadKeyValue2(Stat st) { return Has(twoParts, st); }
bool SGameLevelStats::ReadKeyValue3(Stat st) { return Has(threeParts, st); }

// With a 5 and b 2, 2304 gives "2304.5", 2101 gives "2101.5.2" and 1001 gives plain "1001". Unused
// sub-ids are ignored.
std::string SGameLevelStats::KeyOf(Stat st, int a, int b) {
    if (ReadKeyValue2(st)) return fmt::format("{}.{}", int(st), a);
    if (ReadKeyValue3(st)) return fmt::format("{}.{}.{}", int(st), a, b);
    return std::to_string(int(st));
}

SGameLevelStats::Store& SGameLevelStats::Daily() {
    YmKVDataBase& db = *m_Daily.GetDataBase();
    const std::int64_t day = db.ReadLong("CFG_TICK"); // its midnight, in milliseconds of UTC
    // A stored day is replaced only once the clock is settled, so a start with an unsure time
    // doesn't wipe today's counts. A new file has day 0 and gets its date at once.
    if ((!day || YmTimeSystem::IsSettled()) &&
        !YmTimeSystem::WasToday(YmTimeSystem::TimeSince1970(DateTime::FromUnix(double(day) / 1000).ToLocal()).ticks /
                                TimeSpan::TicksASecond)) {
        db.Clear();
        // Written after Clear, which would otherwise take the date along with the counters.
        db.WriteLong("CFG_TICK", std::int64_t(YmTimeSystem::GetCurrentDayStartDateTime().ToUnix()) * 1000);
    }
    return m_Daily;
}
SGameLevelStats::Store& SGameLevelStats::StoreOf(Stat st) { return Has(daily, st) ? Daily() : m_Permanent; }
SGameLevelStats::Values& SGameLevelStats::ValuesOf(Stat st) { return CanReadWriteDB(st) ? StoreOf(st).values : m_Memory; }

int SGameLevelStats::Stored(Stat st, const std::string& key) {
    Values& values = ValuesOf(st);
    // The remembered value goes before the database. A counter that lives in memory alone and has
    // no entry counts as 0.
    if (auto known = values.find(key); known != values.end()) return known->second;
    return CanReadWriteDB(st) ? StoreOf(st).GetDataBase()->ReadInt(key) : 0;
}

void SGameLevelStats::Change(Stat st, int a, int b, int c, bool adds) {
    std::string key = KeyOf(st, a, b);
    // The amount follows the sub-ids: for 2101 with 5, 2, 1 it is c, for 2304 with 5, 1 it is b,
    // and for a plain counter it is a.
    int amount = ReadKeyValue3(st) ? c : ReadKeyValue2(st) ? b : a;
    int value = adds ? Stored(st, key) + amount : amount;
    ValuesOf(st)[key] = value;
    if (CanReadWriteDB(st)) StoreOf(st).GetDataBase()->WriteInt(key, value);
    // Kept apart from the lasting value: a stored 10 plus 3 gives 13 there, while a run that
    // starts with it shows 3.
    m_Session[key] = adds ? m_Session[key] + amount : amount;
}

int SGameLevelStats::Get(Stat st, bool session, int a, int b, int) {
    std::string key = KeyOf(st, a, b);
    if (!session) return Stored(st, key);
    auto found = m_Session.find(key);
    return found == m_Session.end() ? 0 : found->second;
}

void SGameLevelStats::Delete(Stat st, bool session, int a, int b, int) {
    std::string key = KeyOf(st, a, b);
    // The run's count goes in either case; session only spares the lasting one.
    m_Session.erase(key);
    if (session) return;
    ValuesOf(st).erase(key);
    if (CanReadWriteDB(st)) StoreOf(st).GetDataBase()->Delete(key);
}

void SGameLevelStats::DeleteAll(Stat st, bool session) {
    // The dot ends the number, so no counter whose number merely begins the same is hit. Plain
    // counters have no dot in their key and need Delete instead.
    std::string start = fmt::format("{}.", int(st));
    EraseAll(m_Session, start);
    if (session) return;
    EraseAll(ValuesOf(st), start);
    if (CanReadWriteDB(st)) StoreOf(st).GetDataBase()->DeleteAll(start);
}

// Goes through the enum's members, so a counter added within the level's range is cleared without
// a change here.
void SGameLevelStats::ClearLvData() {
    for (const EnumMember& member : MembersOf(Stat{})) {
        Stat st = Stat(member.value);
        if (!InLevel(st)) continue;
        if (ReadKeyValue2(st)) DeleteAll(st);
        else Delete(st);
    }
}

// Adds without clearing the level's counters, so a second call before ClearLvData would count the
// level twice. Counts of 0 or less are left out.
void SGameLevelStats::Submit() {
    auto add = [this](Stat from, Stat to) {
        if (int count = Get(from); count > 0) Add(to, count);
    };
    add(Stat::当前关卡赚到金币数, Stat::总通关赚取金币数);
    // Each item keeps its own total: 3 uses of 109101 add 3 under that id. Items not listed aren't
    // carried over.
    for (int item : {109101, 109102, 109103, 109104, 109121, 109122, 109123})
        if (int count = Get(Stat::当前关卡使用道具ID_A数量B, false, item); count > 0) Add(Stat::总通关使用道具ID_A数量B, item, count);
    add(Stat::当前关卡服务顾客数, Stat::总通关服务顾客数);
    add(Stat::当前关卡顾客生气数, Stat::总通关生气顾客数);
    add(Stat::当前关卡连击数, Stat::总通关连击数);
    add(Stat::当前关卡上菜数, Stat::总通关上菜数);
    add(Stat::当前关卡烹饪数, Stat::总通关烹饪数);
    add(Stat::当前关卡烤糊数, Stat::总通关烤糊数);
    add(Stat::当前关卡扔垃圾数, Stat::总通关扔垃圾数);
    add(Stat::当前关卡获得点赞数, Stat::总通关获得点赞数);
}

void SGameLevelStats::SaveAndClose() {
    m_Permanent.SaveAndClose();
    m_Daily.SaveAndClose();
}
void SGameLevelStats::ClearDataBase() {
    m_Permanent.Clear();
    m_Daily.Clear();
}
// The databases stay as they are, so stored counters are read from them again, while those in
// memory alone start from 0.
void SGameLevelStats::Clear() {
    m_Memory.clear();
    m_Session.clear();
    m_Permanent.values.clear();
    m_Daily.values.clear();
}
// Works on the database handed in and leaves the values remembered here untouched.
void SGameLevelStats::DeleteKey(YmKVDataBase& from, Stat st) {
    if (ReadKeyValue2(st) || ReadKeyValue3(st)) from.DeleteAll(fmt::format("{}.", int(st)));
    else from.Delete(std::to_string(int(st)));
}
