/*
 * Turns a designer's short text into rows of the level table, and rows into JSON. Read cuts off
 * remarks and gives each line to ReadLevel, which derives one row per star from pace, pool and
 * forbidden slips. One bad line, or a gap in the numbering, rejects the whole text. Of goes the
 * other way and groups finished rows into levels, guessing their mood.
 */
#include "level/dev/LevelCurve.h"

#include "engine/core/Log.h"
#include "foundation/core/Lists.h"

#include <sstream>

namespace {

using Goal = Enum_CF2_1_t;

template <class T>
using Word = std::pair<std::string_view, T>;
constexpr Word<LevelMood> moods[] = {{"rest", LevelMood::Rest}, {"work", LevelMood::Work}, {"hard", LevelMood::Hard}};
constexpr Word<Goal> goals[] = {{"coins", Goal::获得一定金币}, {"likes", Goal::获得一定点赞}, {"dishes", Goal::上一定的菜品}};
// Angry, burnt, thrown away.
constexpr Word<int> slips[] = {{"-", 0}, {"a", 1}, {"b", 2}, {"t", 3}, {"ab", 4}, {"at", 5}, {"bt", 6}, {"abt", 7}};

constexpr int FirstEasyLevels = 10; // of a kitchen that was written by hand

// A higher grade means less patience, or quicker arrivals.
constexpr int LongestPatience = 1, ShortestPatience = 7, QuickestArrivals = 8; // grades of CF1

template <class T, std::size_t N>
std::optional<T> Meaning(const Word<T> (&words)[N], std::string_view word) {
    auto found = std::ranges::find(words, word, &Word<T>::first);
    return found == std::end(words) ? std::nullopt : std::optional(found->second);
}

// level mood day goal pool pace slips… advice opens
std::optional<LevelCurve::Level> ReadLevel(const std::string& line, int stars) {
    std::istringstream words(line);
    int number = 0, pool = 0, pace = 0;
    // There is room for three slips, so stars must not exceed 3.
    std::string moodWord, day, goalWord, slipWords[3], advice, opens;
    words >> number >> moodWord >> day >> goalWord >> pool >> pace;
    for (int star = 0; star < stars; ++star) words >> slipWords[star];
    words >> advice >> opens;
    const bool timed = day.ends_with('s');
    // "90s" is timed with a length of 90, while "20" means 20 customers.
    auto length = ReadNumber(day.substr(0, day.size() - timed));
    auto mood = Meaning(moods, moodWord);
    auto goal = Meaning(goals, goalWord);
    // A line that ends early fails here too, so an unused column needs its "-".
    if (!words || !length || !mood || !goal) return std::nullopt;

    LevelCurve::Level level{*mood, std::vector<CF2_1>(stars)};
    for (int more = 0; more < stars; ++more) { // each star brings more customers, sooner, with less patience
        auto slip = Meaning(slips, slipWords[more]);
        if (!slip) return std::nullopt;
        // One or zero, to be subtracted from the grades: a level that forbids a slip is made
        // easier elsewhere.
        auto forbids = [&](char letter) { return int(slipWords[more].find(letter) != std::string::npos); };
        CF2_1& row = level.rows[more];
        // Level 12 with star 3 gets id 123.
        row.lv = number, row.s = more + 1, row.id = 10 * number + row.s;
        // At pace 4, the second star has patience 4 - 1 + 1 = 4 and arrivals 5. If angry customers
        // are forbidden, they drop to 3 and 4.
        row.h1 = std::clamp(pace - 1 + more - forbids('a'), LongestPatience, ShortestPatience);
        // At pace 4 the third star gets 3, or 2 if burning is forbidden.
        row.h1a = (pace < 5 ? 2 : 3) + (more == 2) - forbids('b');
        row.h2 = std::min(pace + more - forbids('a'), QuickestArrivals);
        row.h11 = row.h12 = 2, row.h21 = more == 2 ? 3 : 2, row.h4 = pool;
        row.m_enum = timed ? Enum_CF2_1_m::时间模式 : Enum_CF2_1_m::顾客模式;
        // 60 seconds become 60, 65 and 70 over the stars; 20 customers become 20, 22 and 24.
        row.m1 = *length + (timed ? 5 : 2) * more;
        row.t_enum = *goal;
        row.lc_enum = Enum_CF2_1_lc(*slip);
        row.lt_enum = *mood == LevelMood::Hard ? Enum_CF2_1_lt::主线困难关卡 : Enum_CF2_1_lt::主线关卡;
        if (advice != "-") row.up_enum = Enum_CF2_1_up::提示, row.up1 = advice;
        // Only the first star's row carries what the level opens.
        if (opens != "-" && more == 0) row.u1 = opens;
        row.Derive();
    }
    return level;
}

} // namespace

std::optional<LevelCurve> LevelCurve::Read(std::string_view text, std::string_view where, int stars) {
    LevelCurve curve;
    bool plainIds = false;
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        line = line.substr(0, line.find('#'));
        if (line.find_first_not_of(' ') == line.npos) continue;
        if (line.starts_with("id=lv")) { // for a kitchen with one star whose rows are known by their ids
            // Applies to the lines after it, so it belongs above the levels.
            plainIds = true;
            continue;
        }
        auto level = ReadLevel(line, stars);
        // Levels must be numbered from 1 without gaps, in order.
        if (!level || level->rows[0].lv != int(curve.levels.size()) + 1) {
            Log::Error("{}: this isn't level {}: {}", where, curve.levels.size() + 1, line);
            return std::nullopt;
        }
        if (plainIds) level->rows[0].id = level->rows[0].lv;
        curve.levels.push_back(*level);
    }
    return curve;
}

LevelCurve LevelCurve::Of(const std::vector<CF2_1>& rows) {
    LevelCurve curve;
    for (const CF2_1& row : rows) {
        // A row with s of 1 opens a new level, so it must come before the level's other rows, and
        // first in the whole list.
        if (row.s == 1)
            curve.levels.emplace_back().mood = row.IsHard()                ? LevelMood::Hard
                                               : row.lv <= FirstEasyLevels ? LevelMood::Rest
                                                                           : LevelMood::Work;
        // Rows of the later stars join the level opened last; its mood comes from the first star
        // alone.
        curve.levels.back().rows.push_back(row);
    }
    return curve;
}

std::string LevelCurve::Table() const {
    std::vector<std::string> lines;
    for (const Level& level : levels)
        for (const CF2_1& r : level.rows)
            lines.push_back(fmt::format(
                R"({{"id": {:3}, "lv": {:2}, "s": {}, "h1": {}, "h1a": {}, "h2": {}, "h11": {}, "h12": {}, "h3": {}, "h4": {}, "h21": {}, )"
                R"("m": {}, "m1": {:3}, "t": {}, "t1": {:4}, "lc": {}, "lt": {}, "up": {}, "up1": "{}", "u1": "{}"}})",
                r.id, r.lv, r.s, r.h1, r.h1a, r.h2, r.h11, r.h12, r.h3, r.h4, r.h21, int(r.m_enum), r.m1, int(r.t_enum), r.t1,
                int(r.lc_enum), int(r.lt_enum), int(r.up_enum), r.up1, r.u1));
    // Joined rather than ended with commas, since JSON allows none after the last row.
    return fmt::format("{{\"data\": [\n{}\n]}}\n", fmt::join(lines, ",\n"));
}
