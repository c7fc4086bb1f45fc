// What events pay: all steps together what was planned, and the last one the most.
#include "check/Check.h"
#include "check/Worth.h"
#include "engine/files/Asset.h"
#include "engine/files/Json.h"

#include <nlohmann/json.hpp>

namespace {

constexpr std::string_view tables = "Assets/Kitchen/CD/Assets/";
constexpr int MostMinutes = 240;
constexpr float Leeway = 0.1f;

struct Ladder {
    const char *event, *table;
    float top;                             // the worth of all its steps
    const char *before = "", *after = "";  // around the names of its columns
    std::map<std::string, Json> rows = {}; // where a table serves several events, its own have these values
    bool lastIsBest = true;
};
const Ladder ladders[] = {
    {"the Daily Gift", "DailyAwardConfig", 68},
    {"Rising Chef", "NoviceAwardConfig", 182},
    {"the week's tasks", "DailyTaskConfig", 89, "", "", {{"TaskType", 999}}},
    {"the Cake Tower", "WinStreakConfig", 67, "", "_normal", {{"ActivityType", 101}}},
    {"the Music Festival", "WinStreakConfig", 30, "", "_normal", {{"ActivityType", 103}}},
    {"the Cooking Competition", "RankingRewardConfig", 48, "", "_normal", {{"rankID", 3001}, {"RewardType", 1002}}},
    {"the Tennis Match", "RankingRewardConfig", 48, "", "_normal", {{"rankID", 6001}, {"RewardType", 1002}}},
    {"the Candy Workshop", "CDFRewardConfig", 82, "", "_normal"},
    {"the Drink Mixer", "DrinkMixerConfig", 80, "reward_"},
    {"the Yacht Cruise", "YachtRewardConfig", 151, "", "_normal"},
    {"the Harvest Fair", "SeasonActivityRewardConfig", 220, "", "_normal", {{"activityName", "Season_SavoraFair"}}},
    {"the Beach Bar", "SeasonActivityRewardConfig", 220, "", "_normal", {{"activityName", "Season_BlueOcean"}}},
    {"the free pass, with tier 0", "GoldenTicketRewardConfig", 282 + 5, "", "", {{"RewardType", 101}}, false},
    {"the golden pass, with tier 0", "GoldenTicketRewardConfig", 970 + 80, "", "", {{"RewardType", 102}}, false},
};

std::string KeyOf(std::string_view table) { return fmt::format("{}{}.asset", tables, table); }

Json RowsOf(Check& check, const std::string& key) { // other rules tell of a table that can't be read
    const std::string* text = check.Text(key);
    Json table = Json::parse(text ? *text : "", nullptr, false);
    return table.is_object() ? table.value("data", Json::array()) : Json::array();
}

Reward GiftOf(const Ladder& ladder, const Json& row) {
    auto cell = [&]<class T>(const char* name, T fallback) {
        auto found = row.find(fmt::format("{}{}{}", ladder.before, name, ladder.after));
        return found != row.end() && found->is_string() == std::is_class_v<T> ? found->template get<T>() : fallback;
    };
    return {.diamonds = cell("diamond", 0),
            .coins = cell("coin", 0),
            .passScore = cell("goldenTicketScore", 0),
            .items = ItemList::Read(cell("props", std::string()), ladder.table)};
}

const CheckRule tops("An event's steps are worth its top, and the last one is the best", [](Check& check) {
    for (const Ladder& ladder : ladders) {
        const std::string key = KeyOf(ladder.table);
        float all = 0, best = 0, last = 0;
        for (const Json& row : RowsOf(check, key)) {
            if (std::ranges::any_of(ladder.rows, [&](auto& cell) { return row.value(cell.first, Json()) != cell.second; })) continue;
            all += last = Worth(GiftOf(ladder, row));
            best = std::max(best, last);
        }
        if (std::abs(all - ladder.top) > ladder.top * Leeway)
            check.Say(key, fmt::format("the steps of {} are worth {:.0f}, not about {}", ladder.event, all, ladder.top));
        if (ladder.lastIsBest && last < best) check.Say(key, fmt::format("the last step of {} isn't its best", ladder.event));
    }
});

const CheckRule minutes("No reward holds more than four hours of unlimited lives", [](Check& check) {
    const std::string lives = fmt::format("{}_", int(Reward::UnlimitedLives));
    for (const std::string& key : Assets::Keys()) {
        const std::string* text = key.starts_with(tables) ? check.Text(key) : nullptr;
        for (std::size_t at = text ? text->find(lives) : lives.npos; at != lives.npos; at = text->find(lives, at + 1))
            if (int held = std::atoi(text->c_str() + at + lives.size()); held > MostMinutes)
                check.Say(key, fmt::format("a reward holds {} minutes; {} are the most", held, MostMinutes));
    }
});

} // namespace
