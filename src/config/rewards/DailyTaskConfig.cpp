/*
 * Tells whether a daily task's box is earned and keeps whether it was taken. Score and store both
 * come from the PlayerDailyTasks service; without it the questions answer no and the writes do
 * nothing.
 */
#include "config/rewards/DailyTaskConfig.h"

#include "config/game/Player.h"
#include "engine/core/Service.h"
#include "foundation/saves/YmKVDataBase.h"

namespace {

// The flag hangs on the row's id, so a task that gets another id in the table counts as not yet
// taken.
std::string Key(const DailyTaskConfig& task) { return fmt::format("DailyTaskAwardObtainPrefix_{}", task.id); }

YmKVDataBase* Store() {
    PlayerDailyTasks* tasks = Service<PlayerDailyTasks>::Get();
    return tasks ? tasks->GetDataBase() : nullptr;
}

} // namespace

// Compares the score only. A box that was already taken still passes, so IsAwardObtained has to be
// asked too.
bool DailyTaskConfig::IsRewardAvailable() const {
    PlayerDailyTasks* tasks = Service<PlayerDailyTasks>::Get();
    return tasks && tasks->GetCurrentUserScore() >= taget;
}

bool DailyTaskConfig::IsAwardObtained() const {
    YmKVDataBase* store = Store();
    return store && store->ReadBool(Key(*this));
}

void DailyTaskConfig::SetAwardObtained() const {
    if (YmKVDataBase* store = Store()) store->WriteBool(Key(*this), true);
}

void DailyTaskConfig::ResetAwardStatus() const {
    if (YmKVDataBase* store = Store()) store->WriteBool(Key(*this), false);
}
