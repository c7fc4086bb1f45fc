// The tables of the Daily Gift, the tasks, the wheel and Rising Chef.
#include "check/Check.h"
#include "config/map/MapLevelConfig.h"
#include "config/rewards/DailyAwardConfig.h"
#include "config/rewards/DailyTaskConfig.h"
#include "config/rewards/NoviceAwardConfig.h"
#include "config/rewards/WheelRewardConfig.h"
#include "economy/booking/Reward.h"
#include "engine/files/Baked.h"

namespace {

std::string TableOf(std::string_view name) { return fmt::format("Assets/Kitchen/CD/Assets/{}.asset", name); }

void OnlyLivesAreTimed(Check& check, const std::string& table, int row, const ItemList& items) {
    for (auto [item, count] : items)
        if (item != Reward::UnlimitedLives && Reward::IsTimed(item))
            check.Say(table, row, "props", fmt::format("{} is timed: here only unlimited lives may be", int(item)));
}

const CheckRule gifts("The Daily Gift has seven days, and no timed boosters", [](Check& check) {
    const std::string table = TableOf("DailyAwardConfig");
    auto& rows = check.Rows<DailyAwardConfig>(table);
    for (int day = 1; day <= 7; ++day)
        if (!std::ranges::count(rows, day, &DailyAwardConfig::dayIndex)) check.Say(table, fmt::format("day {} has no gift", day));
    for (auto& row : rows) OnlyLivesAreTimed(check, table, row.dayIndex, row.PropsDictionary);
});

const CheckRule tasks("There are five tasks to draw from, and seven boxes with rising targets", [](Check& check) {
    const std::string table = TableOf("DailyTaskConfig");
    int taskCount = 0;
    std::map<int, int> targets;
    for (auto& row : check.Rows<DailyTaskConfig>(table)) {
        if (row.taget < 1) check.Say(table, row.id, "taget", "it would be reached at once");
        if (row.TaskType_enum == Enum_DailyTaskConfig_TaskType::阶段奖励) {
            targets[row.id] = row.taget;
            continue;
        }
        ++taskCount;
        if (auto key = fmt::format("Assets/Kitchen/Act_DailyTask/map/Sprites/task_icon/{}.png", row.id); !Baked::FindPicture(key))
            check.Say(table, row.id, "", "there is no picture " + key);
    }
    if (taskCount < 5) check.Say(table, "a day takes four tasks, and an exchange a fifth");
    if (targets.size() != 7 || targets.begin()->first != 2001 || targets.rbegin()->first != 2007)
        return check.Say(table, "the week's boxes are the rows 2001 to 2007");
    for (int id = 2002; id <= 2007; ++id)
        if (targets[id] <= targets[id - 1]) check.Say(table, id, "taget", "it must be above that of the box before");
});

const CheckRule wheel("The wheel has its eight fields", [](Check& check) {
    const std::string table = TableOf("WheelRewardConfig");
    auto& rows = check.Rows<WheelRewardConfig>(table);
    auto fits = [](auto& row) { return row.id >= row.FirstId && row.id < row.FirstId + row.Count; };
    if (rows.size() != WheelRewardConfig::Count || !std::ranges::all_of(rows, fits)) check.Say(table, "its rows are 1001 to 1008");
    for (auto& row : rows)
        if (row.value < 1 || row.probability < 1) check.Say(table, row.id, "", "every field can be won, and pays");
});

const CheckRule milestones("A milestone names one level in two ways", [](Check& check) {
    const std::string table = TableOf("NoviceAwardConfig");
    for (auto& row : check.Rows<NoviceAwardConfig>(table)) {
        auto& levels = check.Rows<MapLevelConfig>(fmt::format("Assets/Kitchen/GameMap/world_{}/CD/MapLevelConfig.json", row.worldID));
        auto level = std::ranges::find(levels, row.globalLeveId, &MapLevelConfig::level);
        if (level == levels.end() || level->kitchen != row.kitchenID || level->kitchen_level != row.levelId ||
            row.starNum != row.globalStarNum)
            check.Say(table, row.id, "globalLv", fmt::format("{} is not the level {}", row.globalLv, row.lv));
        if (!row.IsMultiAward()) OnlyLivesAreTimed(check, table, row.id, row.PropsDictionary);
    }
});

} // namespace
