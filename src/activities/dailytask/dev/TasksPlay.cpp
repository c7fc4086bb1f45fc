#include "activities/dailytask/DailyTaskDataManager.h"
#include "config/game/TableRows.h"
#include "engine/dev/Play.h"

static const PlayCommand tasks("tasks", "ID ID ID ID", "these are today's tasks", [](Play&, const PlayWords& words) {
    const auto table = TableRows<DailyTaskConfig>("DailyTaskConfig");
    DailyTaskDataManager::Rows rows;
    for (const std::string& id : words) {
        auto row = std::ranges::find(table, ReadNumber(id).value_or(0), &DailyTaskConfig::id);
        if (row == table.end()) Play::Fail("there is no task " + id);
        rows.push_back(&*row);
    }
    DailyTaskDataManager::Instance().SetTasks(rows);
});

static const PlayCommand task("task", "TYPE COUNT", "so much was done of what tasks count", [](Play&, const PlayWords& words) {
    DailyTaskDataManager::Instance().IncreaseNumberOfTaskCompletions(int(Play::Number(words[0])), int(Play::Number(words[1])));
});
