// ./play --tune 1-3 writes a kitchen's levels from its curve; ./play --rates 1-3 tells who wins them how often.
#include "config/kitchen/Ym_FightConfig.h"
#include "engine/files/Files.h"
#include "level/control/Ym_FightManager.h"
#include "level/dev/LevelBot.h"
#include "level/dev/LevelCurve.h"
#include "levelflow/dev/LevelCommands.h"

namespace {

constexpr int Seeds = 20;
constexpr int TuningSeeds = 1000; // goals are found on other days than those that --rates tries them on
constexpr int WithoutSlips = 90;  // days in a hundred
constexpr int ShareToSpare = 40;  // of days, beyond what is promised
constexpr int Margin = 90;        // per cent of what a promised bot reaches that is asked of people

// So many days in a hundred this player must win.
struct Promise {
    std::string_view player;
    int share;
};

// Runs are meant to be lost now and then. Elsewhere who can't win a level is stuck, as on the main line.
bool HasRuns(const LevelPlace& place) { return place.type == LevelType::DiningCar || place.type == LevelType::Yacht; }

// Each run has a gift for everybody: the one behind the fifth level.
constexpr int FirstGift = 5;
bool IsBeforeFirstGift(const LevelPlace& place, const CF2_1& row) { return HasRuns(place) && row.lv <= FirstGift; }

// What every kitchen keeps. Nothing eases events; on the main line the next try is easier, and hard levels are to be lost at first.
std::vector<Promise> Promises(const LevelPlace& place, const CF2_1& row) {
    if (place.IsForCollectors(row)) return {};
    if (IsBeforeFirstGift(place, row)) return {{"good", 100}, {"new", 95}};
    if (HasRuns(place)) return {{"good", 90}, {"average", 50}};
    std::vector<Promise> promises = {{"good", place.OfEvent() ? 90 : row.IsHard() ? 0 : 25}};
    if (place.OfEvent()) promises.push_back({"slow", 20});
    if (row.s == 1) promises.push_back({"average", !place.OfEvent() ? 0 : row.lv <= 3 ? 100 : 80});
    if (row.s == 1 && row.lv <= 3) promises.push_back({"new", 100});
    return promises;
}

// What a level asks: so many per cent of what this player reaches on so many days in a hundred. Who is slower gets there with a
// booster, or when losses have eased the level (CF0_8).
struct Aim {
    std::string_view player;
    int share, percent;
};

// By mood, and by what the day is about: the clock, where the quick get three times as far as the slow; coins from a number of
// customers, where all get nearly as far; their dishes or likes.
constexpr Aim aims[3][3] = {{{"average", 100, 75}, {"average", 100, 100}, {"average", 100, 80}},
                            {{"average", 60, 100}, {"average", 10, 108}, {"average", 100, 95}},
                            {{"average", 30, 110}, {"good", 30, 100}, {"average", 100, 100}}};
// By star and mood: most second stars are for all who have the upgrades, most third ones for the quick.
constexpr Aim collectorsAims[2][3] = {{{"average", 100, 85}, {"average", 70, 100}, {"good", 75, 100}},
                                      {{"average", 40, 100}, {"good", 85, 100}, {"good", 75, 100}}};
constexpr Aim ordersAim = {"average", 100, 100}; // of dishes and likes there: how much is ordered is luck
constexpr int SecondStar = 6;                    // per cent more
constexpr Aim thirdStar = {"good", 100, 100};

Aim AimOf(const CF2_1& row, LevelMood mood, bool forCollectors) {
    const bool timed = row.m_enum == Enum_CF2_1_m::时间模式, coins = row.t_enum == Enum_CF2_1_t::获得一定金币;
    const int about = timed ? 0 : coins ? 1 : 2;
    if (forCollectors) return about == 2 ? ordersAim : collectorsAims[row.s == 3][int(mood)];
    Aim aim = aims[int(mood)][about];
    if (mood == LevelMood::Hard) return aim;
    if (row.s == 3) return thirdStar;
    if (row.s == 2) aim.percent = std::max(aim.percent, std::min(aim.percent + SecondStar, 100));
    return aim;
}

// Nothing eases an event without runs: the share of days on which the new player wins.
constexpr int steadyAims[3] = {100, 80, 40};

// How often the average player wins a level of a run, by its mood: five in a row about every second time.
constexpr int eventAims[3] = {100, 85, 75};

// How some days of one level went.
struct Days {
    std::vector<int> scores; // of those that were won, the best first
    int coins = 0;           // earned on them
    int played = 0;          // won and lost
    int Share() const { return 100 * int(scores.size()) / played; }
    int Reached(int share) const { return scores[std::max(1, int(scores.size()) * share / 100) - 1]; }
};

Days PlayDays(const LevelPlace& place, const CF2_1& row, std::string_view player, int firstSeed) {
    Days days{.played = Seeds};
    LevelStart start = place.Start(row.lv, row.s);
    for (int seed = firstSeed; seed < firstSeed + Seeds; ++seed) {
        start.seed = seed;
        if (!BotPlays(start, *BotSkill::Find(player)).value_or(false)) continue;
        const Ym_FightTestData& figures = Ym_FightManager::Instance().FightData()->Figures;
        days.scores.push_back(figures.TargetCount);
        days.coins += figures.CoinTotal;
    }
    std::ranges::sort(days.scores, std::greater());
    return days;
}

int Step(const CF2_1& row) { return row.t_enum == Enum_CF2_1_t::获得一定金币 ? 10 : 1; } // from one goal to the next

// The highest goal that suits whom the level is for. A day is played to its end whatever its goal, so with a goal of 1 only a slip
// loses it. None: somebody slips too often.
std::optional<int> FindGoal(const LevelPlace& place, const CF2_1& row, LevelMood mood) {
    if (place.IsFirstHour()) mood = LevelMood::Rest;
    std::map<std::string_view, Days> played;
    auto play = [&](std::string_view player) -> const Days& {
        if (!played.contains(player)) played[player] = PlayDays(place, row, player, TuningSeeds);
        return played[player];
    };
    int goal = INT_MAX;
    for (const Promise& promise : Promises(place, row)) {
        const Days& days = play(promise.player);
        const int withoutSlips = promise.player == "slow" ? 2 * promise.share : promise.share == 100 ? 100 : WithoutSlips;
        if (days.Share() < withoutSlips) return std::nullopt;
        if (promise.share == 100) goal = std::min(goal, days.Reached(100) * Margin / 100);
        else if (promise.share > 0) goal = std::min(goal, days.Reached(std::min(promise.share + ShareToSpare, 100)));
    }
    Aim aim = place.OfEvent() ? Aim{"new", steadyAims[int(mood)], Margin} : AimOf(row, mood, place.IsForCollectors(row));
    if (play(aim.player).scores.empty()) aim = {"good", 100, 100}; // who always slips there
    goal = std::min(goal, play(aim.player).Reached(aim.share) * aim.percent / 100);
    return goal / Step(row) * Step(row);
}

// The same for a run, whose aim is a share of all days: three sets of them, and no margin but in a rest.
std::optional<int> FindEventGoal(const LevelPlace& place, const CF2_1& row, LevelMood mood) {
    constexpr int Sets = 3, GoodShare = 97;
    int goal = INT_MAX;
    std::vector<Promise> aims = {{"good", GoodShare}, {"average", eventAims[int(mood)]}};
    if (IsBeforeFirstGift(place, row)) aims.push_back({"new", 97});
    for (const Promise& aim : aims) {
        std::vector<int> scores;
        for (int set = 0; set < Sets; ++set)
            std::ranges::copy(PlayDays(place, row, aim.player, TuningSeeds + set * Seeds).scores, std::back_inserter(scores));
        const std::size_t wins = Sets * Seeds * aim.share / 100;
        if (scores.size() < wins) return std::nullopt;
        std::ranges::sort(scores, std::greater());
        int reached = scores[wins - 1] / Step(row) * Step(row);
        auto miss = [&](int asked) {
            return std::abs(std::ranges::count_if(scores, [&](int score) { return score >= asked; }) - long(wins));
        };
        if (aim.share < GoodShare && miss(reached + Step(row)) < miss(reached)) reached += Step(row); // many days end alike
        goal = std::min(goal, reached);
    }
    const int margin = mood == LevelMood::Rest ? Margin : 100;
    return goal * margin / 100 / Step(row) * Step(row);
}

// Where forbidden things happen too often, food burns later, and customers come slower and wait longer.
bool Ease(CF2_1& row) {
    if (row.h1 == 1 && row.h1a == 1 && row.h2 == 1) return false;
    for (int* grade : {&row.h1, &row.h1a, &row.h2}) *grade = std::max(1, *grade - 1);
    return true;
}

int Tune(const Arguments& arguments) {
    LevelPlace place;
    Ym_FightConfig* tables = OpenKitchenForBots(arguments, "--tune", place);
    if (!tables) return 1;
    const std::string folder = "content/" + place.TableFolder() + "/";
    CF2_1::Helper& table = *tables->m_CF2_1_Level; // the bots play the new rows
    const auto text = Files::Read(folder + "curve.txt");
    auto curve = text ? LevelCurve::Read(*text, folder + "curve.txt", place.OfEvent() ? 1 : 3) : LevelCurve::Of(table.data);
    if (!curve) return 1;

    table.data.clear();
    for (auto& level : curve->levels) std::ranges::copy(level.rows, std::back_inserter(table.data));
    for (CF2_1& row : table.data) row.t1_Real = 1;
    table.CacheData();

    for (CF2_1& row : table.data) {
        if (row.h12 == 0) continue; // a first lesson: its goal stays
        LevelCurve::Level& level = curve->levels[row.lv - 1];
        TakeUpgrades(place, *tables, row);
        std::optional<int> goal;
        while (!(goal = (HasRuns(place) ? FindEventGoal : FindGoal)(place, row, level.mood))) {
            fmt::print("level {} star {}: too many slips\n", row.lv, row.s);
            if (!Ease(row)) return 1;
        }
        level.rows[row.s - 1] = row;
        level.rows[row.s - 1].t1 = *goal;
    }
    for (LevelCurve::Level& level : curve->levels)
        for (std::size_t star = level.rows.size() - 1; star > 0; --star) { // each asks for more than the one before
            CF2_1 &row = level.rows[star - 1], &next = level.rows[star];
            if (row.h12 > 0) row.t1 = std::min(row.t1, next.t1 - Step(row));
        }
    return Files::Replace(folder + "CF2_1.json", curve->Table()) ? 0 : 1;
}

int Rates(const Arguments& arguments) {
    LevelPlace place;
    Ym_FightConfig* tables = OpenKitchenForBots(arguments, "--rates", place);
    if (!tables) return 1;
    int broken = 0;
    for (const CF2_1& row : tables->m_CF2_1_Level->data) {
        TakeUpgrades(place, *tables, row);
        std::map<std::string_view, Days> days;
        fmt::print("level {:2} star {}, goal {:4}:", row.lv, row.s, row.t1);
        for (std::string_view player : {"slow", "new", "average", "good"})
            fmt::print("  {} {:3} %", player, (days[player] = PlayDays(place, row, player, 1)).Share());
        fmt::print("  pays {:4}", days["average"].coins / std::max(1, int(days["average"].scores.size())));
        for (const Promise& promise : Promises(place, row))
            if (days[promise.player].Share() < promise.share) {
                ++broken;
                fmt::print("  TOO HARD for {}", promise.player);
            }
        fmt::print("\n");
    }
    fmt::print("{} promises broken\n", broken);
    return broken > 0;
}

const Command tune("--tune", "[EVENT:]W-K", "writes a kitchen's level rows from its curve.txt, with goals that bots have found", Tune);
const Command rates("--rates", "[EVENT:]W-K", "how often each bot wins each level of a kitchen; fails where one is too hard", Rates);

} // namespace
