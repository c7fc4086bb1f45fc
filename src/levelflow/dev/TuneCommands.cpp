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
constexpr int Margin = 96;        // per cent of what a bot reaches that is asked of people

// So many days in a hundred this player must win.
struct Promise {
    std::string_view player;
    int share;
};

// Runs are meant to be lost now and then. A season has none: all should see its end, as on the main line.
bool HasRuns(const LevelPlace& place) { return place.OfEvent() && place.type != LevelType::Season; }

// What every kitchen keeps.
std::vector<Promise> Promises(const LevelPlace& place, const CF2_1& row) {
    std::vector<Promise> promises = {{"good", 90}};
    if (HasRuns(place)) {
        promises.push_back({"average", row.lv == 1 ? 100 : 50});
        return promises;
    }
    if (row.s == 1) promises.push_back({"average", place.type == LevelType::Season && row.lv <= 3 ? 100 : 80});
    if (row.s == 1 && row.lv <= 3) promises.push_back({"new", 100});
    return promises;
}

// Whom a level is made for, by its mood and star.
constexpr Promise aims[3][3] = {{{"new", 100}, {"average", 100}, {"average", 90}},
                                {{"new", 80}, {"average", 90}, {"average", 60}},
                                {{"new", 40}, {"average", 60}, {"average", 30}}};

// How often the average player wins an event's level, by its mood: five in a row about every second time.
constexpr int eventAims[3] = {100, 85, 75};

// How some days of one level went.
struct Days {
    std::vector<int> scores; // of those that were won, the best first
    int coins = 0;           // earned on them
    int Share() const { return 100 * int(scores.size()) / Seeds; }
    int Reached(int share) const { return scores[std::max(1, int(scores.size()) * share / 100) - 1]; }
};

Days PlayDays(const LevelPlace& place, const CF2_1& row, std::string_view player, int firstSeed) {
    Days days;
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

// The highest goal that suits everybody whom the level is for. A day is played to its end whatever its goal, so with a goal of 1
// only a slip loses it. None: somebody slips too often.
std::optional<int> FindGoal(const LevelPlace& place, const CF2_1& row, LevelMood mood) {
    int goal = INT_MAX;
    for (const Promise& promise : Promises(place, row)) {
        Days days = PlayDays(place, row, promise.player, TuningSeeds);
        if (days.Share() < (promise.share + 100) / 2) return std::nullopt;
        goal = std::min(goal, days.Reached(100));
    }
    const Promise& aim = aims[int(mood)][row.s - 1];
    if (Days days = PlayDays(place, row, aim.player, TuningSeeds); !days.scores.empty()) goal = std::min(goal, days.Reached(aim.share));
    return goal * Margin / 100 / Step(row) * Step(row);
}

// The same for an event, whose aim is a share of all days: three sets of them, and no margin but in a rest.
std::optional<int> FindEventGoal(const LevelPlace& place, const CF2_1& row, LevelMood mood) {
    constexpr int Sets = 3, GoodShare = 97;
    int goal = INT_MAX;
    for (Promise aim : {Promise{"good", GoodShare}, Promise{"average", eventAims[int(mood)]}}) {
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
    auto curve = LevelCurve::Read(Files::Read(folder + "curve.txt").value_or("there is no such file"), folder + "curve.txt",
                                  place.OfEvent() ? 1 : 3);
    if (!curve) return 1;

    CF2_1::Helper& table = *tables->m_CF2_1_Level; // the bots play the new rows
    table.data.clear();
    for (auto& level : curve->levels) std::ranges::copy(level.rows, std::back_inserter(table.data));
    for (CF2_1& row : table.data) row.t1 = 1;
    table.CacheData();

    for (CF2_1& row : table.data) {
        LevelCurve::Level& level = curve->levels[row.lv - 1];
        TakeAdvice(place.id, row);
        std::optional<int> goal;
        while (!(goal = (HasRuns(place) ? FindEventGoal : FindGoal)(place, row, level.mood))) {
            fmt::print("level {} star {}: too many slips\n", row.lv, row.s);
            if (!Ease(row)) return 1;
        }
        level.rows[row.s - 1] = row;
        level.rows[row.s - 1].t1 = *goal;
        for (int star = row.s - 1; star > 0; --star) // each star asks for more than the one before
            level.rows[star - 1].t1 = std::min(level.rows[star - 1].t1, level.rows[star].t1 - Step(row));
    }
    return Files::Replace(folder + "CF2_1.json", curve->Table()) ? 0 : 1;
}

int Rates(const Arguments& arguments) {
    LevelPlace place;
    Ym_FightConfig* tables = OpenKitchenForBots(arguments, "--rates", place);
    if (!tables) return 1;
    int broken = 0;
    for (const CF2_1& row : tables->m_CF2_1_Level->data) {
        TakeAdvice(place.id, row);
        std::map<std::string_view, Days> days;
        fmt::print("level {:2} star {}, goal {:4}:", row.lv, row.s, row.t1);
        for (std::string_view player : {"new", "average", "good"})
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
