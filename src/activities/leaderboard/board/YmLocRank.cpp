/*
 * Runs competition boards whose rivals are simulated, with each value kept in a key-value save
 * under the id of the board's row. StartRank draws the rivals and their targets; from then on
 * GetRank and State advance them to the time that the caller passes in. Open joins a table row
 * with the save into a Board, which does the reading and writing of scores, so each query begins
 * with it. Snapshots are cached by id, and NeedUpdateSort and m_RankUp tell the next query that a
 * new score makes them stale.
 */
#include "activities/leaderboard/board/YmLocRank.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Random.h"
#include "engine/core/Words.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/saves/AllOrNothing.h"

#include <numeric>
#include <set>

using enum YmLocRankState;

namespace {

constexpr std::int64_t Hour = 3600, UpdateEvery = 30, LongestFlight = 26 * Hour; // seconds
constexpr int FewestLeaders = 3;
constexpr auto NoBand = "未找到期望目标配置，请检查配置表！";

const DateTime Date2022(2022, 1, 1);

// Whole seconds since the start of 2022. An earlier time is negative, which StartRank refuses as a
// beginning.
std::int64_t SecondsOf(DateTime time) { return (time - Date2022).ticks / TimeSpan::TicksASecond; }

template <class... Args>
void Trace(fmt::format_string<Args...> text, Args&&... args) {
    if (YmLocRank::DebugMode) Log::Warning(text, std::forward<Args>(args)...);
}

// One is added because Range leaves out its upper bound, so `to` itself can be drawn too.
int Between(int from, int to) { return Random::Shared().Range(from, to + 1); }
int AnyOf(const std::vector<int>& list) { return list.empty() ? 0 : Random::Shared().Pick(list); }

std::vector<int> Shuffled(int count) {
    std::vector<int> numbers(size_t(count), 0);
    std::iota(numbers.begin(), numbers.end(), 0);
    Random::Shared().Shuffle(numbers);
    return numbers;
}

// Gives positions in the full list, not names, so duplicates are skipped but still counted: "Ann",
// "Ann", "Bo" gives 0 and 2.
std::vector<int> DistinctNames(const std::vector<std::string>& names) {
    std::vector<int> pool;
    std::set<std::string_view> seen;
    for (int index = 0; std::string_view name : names) {
        if (seen.insert(Trim(name)).second) pool.push_back(index);
        ++index;
    }
    return pool;
}

} // namespace

// One board's keys in the file, and how its rivals move.
class YmLocRank::Board {
public:
    YmKVDataBase& save;
    const CDRank& row;
    const std::vector<CDRankC>& points;
    int hours;

    std::string Key(std::string_view name) const { return fmt::format("{}.{}", row.id, name); }
    std::string Key(int rival, std::string_view name) const { return fmt::format("{}.ai.{}.{}", row.id, rival, name); }
    std::int64_t Start() const { return save.ReadLong(Key("st")); }
    std::int64_t End() const { return Start() + hours * Hour; }
    // Whoever flew west is back before its start, and it stands still, as for a phone that is slow while the server is silent.
    // From further ahead a wrong clock has begun it: it begins now.
    std::int64_t Moment(DateTime nettime) const {
        const std::int64_t now = SecondsOf(nettime), start = Start();
        // With a start at 200000 a time of 110000 is within 93600 seconds of it and gives 200000,
        // while 100000 is too far back and moves the start if the network time is valid.
        if (now >= start - LongestFlight || !YmTimeSystem::IsNetworkTimeValid()) return std::max(now, start);
        AllOrNothing::Write([&] {
            // Both times move by the same amount, so the rivals keep their lead or delay: with st
            // 200000, sct 200600 and now 100000, sct becomes 100600. The old ut goes because it
            // could lie far ahead and hold back the next update.
            save.WriteLong(Key("sct"), save.ReadLong(Key("sct")) - start + now);
            save.WriteLong(Key("st"), now);
            save.Delete(Key("ut"));
        });
        return now;
    }
    void SetState(YmLocRankState state) const { save.WriteInt(Key("state"), int(state)); }

    YmLocRankState State() const { // one that has lost its start or the player's score is none
        const int state = save.ReadInt(Key("state"));
        const bool sound = state >= int(正常) && state <= int(AI达成目标结束) && save.HasKey(Key("st")) && save.HasKey(Key("p.s"));
        return sound ? YmLocRankState(state) : 无效;
    }

    void DrawRivals(const Looks& looks) const {
        const int n = row.Rivals();
        const std::vector<CDRankC> curve = Curve();
        // Each rival gets a different intended place from 1 to n. The second list has one number
        // more, for the player, so no two participants share an initial order.
        const std::vector<int> ranks = Shuffled(n), order = Shuffled(n + 1);
        std::vector<int> names = DistinctNames(looks.ainames);
        Random::Shared().Shuffle(names);
        std::erase_if(names, [&](int name) { return looks.ainames[size_t(name)] == looks.username; });
        // Cuts the shuffled names to one for each rival, and fills a list that is too short with
        // index 0.
        names.resize(size_t(n), 0);

        save.WriteInt(Key("p.s"), 0);
        save.WriteInt(Key("p.ss"), order.back());
        for (int i = 0; i < n; ++i) {
            save.WriteInt(Key(i, "n"), names[i]);
            save.WriteInt(Key(i, "id"), i + 1);
            // The first three or the first tenth, whichever is more: of 49 rivals these are
            // numbers 0 to 4. The number has nothing to do with the intended place, which is
            // shuffled.
            save.WriteInt(Key(i, "i"), AnyOf(i < FewestLeaders || i < 0.1 * n ? looks.aivipicons : looks.aiicons));
            save.WriteInt(Key(i, "ib"), AnyOf(looks.iconbs));
            save.WriteInt(Key(i, "s"), row.StartScore());
            save.WriteInt(Key(i, "ss"), order[i]);
            save.WriteInt(Key(i, "r"), ranks[i] + 1);
            const CDRankScore* band = row.GetTargetScore(ranks[i] + 1);
            if (!band) Log::Error(NoBand);
            // A rival left without "st" has no fixed target, and UpdateAiScore then draws one from
            // its band at each update.
            if (!band || curve.size() < 2) continue;
            // The final share lies between the last two points of the curve: with 90 and 100 a
            // draw of 95 and a band score of 1000 give a target of 950.
            const int share = Random::Shared().Range(curve[curve.size() - 2].pv, curve.back().pv);
            const int target = share * Between(band->SStart, band->SEnd) / 100;
            save.WriteInt(Key(i, "st"), target);
            Trace("AI{}期望值,排名:{},{}", i, ranks[i] + 1, target);
        }
    }

    // Advances the rivals, and ends the board for whoever has reached a target; the player's counts before a rival's.
    void UpdateAllAIScore(std::int64_t now) const {
        const std::int64_t setOut = save.ReadLong(Key("sct"));
        // Per cent of the time between the rivals' setting out and the end: 6 hours into 24 is 25.
        // The lower limit of 1 prevents a division by zero when they set out at the end or later.
        // It can pass 100, which SharesAt allows for.
        const float progress = std::max(0.f, float(now - setOut) * 100 / float(std::max<std::int64_t>(1, End() - setOut)));
        const auto [from, below] = SharesAt(progress);
        bool arrived = false;
        // Each rival draws its own share. The update stands first in the condition so that it runs
        // for all of them, and the exchange last so that only the first to arrive is traced.
        for (int i = 0; i < row.Rivals(); ++i)
            if (UpdateAiScore(i, Random::Shared().Range(from, below)) >= row.ta && row.ta > 0 && !std::exchange(arrived, true))
                Trace("AI达成目标结束:{},time:{}", i, Date2022.AddSeconds(double(now)).Text());
        if (row.t > 0 && save.ReadInt(Key("p.s")) >= row.t) SetState(玩家达成目标结束);
        else if (arrived) SetState(AI达成目标结束);
    }

    std::vector<YmLocRankDataAI> Entries() const {
        std::vector<YmLocRankDataAI> all{{.Score = save.ReadInt(Key("p.s")), .IsPlayer = true, .Sort = save.ReadInt(Key("p.ss"))}};
        for (int i = 0; i < row.Rivals(); ++i)
            all.push_back({.Id = save.ReadInt(Key(i, "id"), i + 1),
                           .Name = save.ReadInt(Key(i, "n")),
                           .Icon = save.ReadInt(Key(i, "i")),
                           .IconBorder = save.ReadInt(Key(i, "ib")),
                           .Score = save.ReadInt(Key(i, "s")),
                           .Sort = save.ReadInt(Key(i, "ss"))});
        return all;
    }

private:
    std::vector<CDRankC> Curve() const {
        std::vector<CDRankC> curve;
        std::ranges::copy_if(points, std::back_inserter(curve), [&](const CDRankC& point) { return point.id == row.ct; });
        return curve;
    }

    // With points 0:0, 50:40 and 100:100 a progress of 60 gives 40 and 100, and 100 or more gives
    // 100 twice. Before the first point it is 0. The search needs the points ordered by `pt`,
    // which Init sees to.
    std::pair<int, int> SharesAt(float progress) const { // those of the points before and after it
        const std::vector<CDRankC> curve = Curve();
        auto next = std::ranges::upper_bound(curve, progress, {}, &CDRankC::pt);
        if (next == curve.begin()) return {0, 0};
        return {next[-1].pv, next == curve.end() ? next[-1].pv : next->pv};
    }

    int UpdateAiScore(int i, int share) const {
        const CDRankScore* band = row.GetTargetScore(save.ReadInt(Key(i, "r"), i + 1));
        if (!band) {
            Log::Error(NoBand);
            // Zero can't reach a target, so a rival without a band never ends the board.
            return 0;
        }
        const int old = save.ReadInt(Key(i, "s")), stored = save.ReadInt(Key(i, "st"));
        // Multiplied in 64 bits, so a large target can't overflow before the division. A share of
        // 40 and a target of 950 give 380.
        const int score = int(std::int64_t(share) * (stored >= 1 ? stored : Between(band->SStart, band->SEnd)) / 100);
        // With a step of 50 a rival at 350 stays there when 380 is computed, and one at 330 moves
        // to 380. The step is at least 1, even if the row says 0.
        if (score - std::max(1, row.s1) < old) return old; // nobody falls
        save.WriteInt(Key(i, "s"), score);
        return score;
    }
};

// ---------------------------------------------------------------- tables

void YmLocRank::Init(std::vector<CDRank> rankList, std::vector<CDRankC> rankcList) {
    // Rows from Config and open Boards refer into these lists, so they mustn't be used after
    // another Init.
    m_RankList = std::move(rankList);
    m_RankCList = std::move(rankcList);
    std::ranges::stable_sort(m_RankCList, {}, &CDRankC::pt);
    m_HasTables = true;
}

const CDRank* YmLocRank::Config(int id) {
    if (!m_HasTables) {
        auto* ranks = AddressableAssetManager::Instance().GetAssets<CDRank>("CDRank");
        auto* curves = AddressableAssetManager::Instance().GetAssets<CDRankC>("CDRankC");
        // If either table can't be had, m_HasTables stays false and the next call tries again.
        if (ranks && curves) Init(ranks->data, curves->data);
    }
    auto row = std::ranges::find(m_RankList, id, &CDRank::id);
    return row == m_RankList.end() ? nullptr : &*row;
}

// The duration isn't saved: a caller with its own must pass it at each query, or the end is
// reckoned from the row's hours.
std::optional<YmLocRank::Board> YmLocRank::Open(int id, int duration, Log::Level ifMissing) {
    if (const CDRank* row = Config(id)) return Board{*GetDataBase(), *row, m_RankCList, duration > 0 ? duration : row->h};
    Log::Write(ifMissing, m_HasTables ? fmt::format("未找到排行榜配置数据:{}", id) : "未初始化，需要先初始化");
    return std::nullopt;
}

// ---------------------------------------------------------------- a board's life

void YmLocRank::StartRank(int id, const Looks& looks, bool start, DateTime nettime, DateTime starttime) {
    // Comes before the checks, so the earlier board is gone even when the new one is refused.
    CloseRank(id);
    const auto board = Open(id, 0, Log::Level::Error);
    if (!board) return;
    if (board->row.Rivals() < 1) return Log::Error("AI玩家数<1");
    const std::int64_t begin = SecondsOf(start ? nettime : starttime);
    if (begin < 0) return Log::Error("活动开始时间无效！");
    board->DrawRivals(looks);
    board->save.WriteLong(board->Key("st"), begin);
    // Unless p3 is 1 the rivals count from starttime even if the board begins now, so they can be
    // well on their way at the first update.
    board->save.WriteLong(board->Key("sct"), SecondsOf(board->row.p3 == 1 ? nettime : starttime));
    board->SetState(正常); // last: a start that is cut short leaves no board
}

void YmLocRank::CloseRank(int id) {
    m_CachedRankData.erase(id);
    // The state goes first, since a board without it is none even if the rest stays behind. The
    // dot after the id keeps board 1 from matching the keys of board 12.
    GetDataBase()->Delete(fmt::format("{}.state", id));
    GetDataBase()->DeleteAll(fmt::format("{}.", id));
}

YmLocRank::Snapshot YmLocRank::GetRank(int id, DateTime nettime, YmLocRankSort sortType, int duration) {
    const auto board = Open(id, duration, Log::Level::Error);
    const YmLocRankState state = board ? board->State() : 无效;
    if (state != 正常) Trace("排行榜状态异常:{},{}", id, NameOf(state));
    if (state == 无效) return nullptr;
    const std::int64_t now = board->Moment(nettime);

    const auto cached = m_CachedRankData.find(id);
    const bool fresh = cached == m_CachedRankData.end();
    const Snapshot data = fresh ? std::make_shared<YmLocRankData>() : cached->second;
    const bool timeIsUp = now >= board->End();
    // An ended board isn't advanced again. A running one is when nothing is cached, its time is
    // up, the player has scored or the last update is over 30 seconds old.
    const bool due = state == 正常 && (fresh || timeIsUp || m_RankUp[id] || now > board->save.ReadLong(board->Key("ut")));
    if (due) {
        AllOrNothing::Write([&] {
            // Written before the rivals move, so a target reached in this last update replaces it.
            if (timeIsUp) board->SetState(超时结束);
            board->save.WriteLong(board->Key("ut"), now + UpdateEvery);
            board->UpdateAllAIScore(now);
        });
        m_RankUp[id] = false;
    }
    data->Updated = false;
    // Otherwise the list keeps the order of its last sort, whatever sortType asks for.
    if (due || fresh || data->NeedUpdateSort) {
        data->RankList = board->Entries();
        data->Sort(sortType);
    }
    return m_CachedRankData[id] = data;
}

YmLocRankState YmLocRank::State(int id, DateTime nettime, int duration) {
    const auto board = Open(id, duration, Log::Level::Warning);
    const YmLocRankState state = board ? board->State() : 无效;
    if (state == 无效) return 无效;
    const std::int64_t now = board->Moment(nettime);
    if (state != 正常 || now < board->End()) return state;
    AllOrNothing::Write([&] {
        board->UpdateAllAIScore(now);
        // Written after the update, so it replaces a target reached there and agrees with the
        // state returned below.
        board->SetState(超时结束);
    });
    if (m_CachedRankData.contains(id)) m_CachedRankData[id]->NeedUpdateSort = true;
    Trace("排行榜配置数据:{}，超时结束", id);
    return 超时结束;
}

YmLocRank::Snapshot YmLocRank::LastRank(int id, YmLocRankSort sortType) {
    const auto board = Open(id, 0, Log::Level::Error);
    if (!board || board->State() == 无效) return nullptr;
    // A snapshot made here counts as cached for GetRank too, which then waits for its own next
    // update.
    Snapshot& data = m_CachedRankData[id];
    const bool fresh = !data;
    if (fresh) data = std::make_shared<YmLocRankData>();
    if (fresh || data->NeedUpdateSort) {
        data->RankList = board->Entries();
        data->Sort(sortType);
    }
    return data;
}

YmLocRankState YmLocRank::LastState(int id, DateTime nettime, int duration) {
    const auto board = Open(id, duration, Log::Level::Warning);
    const YmLocRankState state = board ? board->State() : 无效;
    // The end by time is only worked out here; State or GetRank stores it.
    return state == 正常 && board->Moment(nettime) >= board->End() ? 超时结束 : state;
}

void YmLocRank::AddScore(int id, int score) {
    const auto board = Open(id, 0, Log::Level::Warning);
    const YmLocRankState state = board ? board->State() : 无效;
    if (state != 正常) return Trace("排行榜状态异常:{},{}", id, NameOf(state));
    AllOrNothing::Write([&] {
        const int total = board->save.ReadInt(board->Key("p.s")) + score;
        board->save.WriteInt(board->Key("p.s"), total);
        if (board->row.t > 0 && total >= board->row.t) board->SetState(玩家达成目标结束);
    });
    if (m_CachedRankData.contains(id)) m_CachedRankData[id]->NeedUpdateSort = true;
    // Lets the next GetRank advance the rivals without waiting for the half minute.
    m_RankUp[id] = true;
}
