#include "economy/popups/PopupEntry.h"
#include "engine/core/Service.h"
#include "level/control/LevelActivities.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

// What happens in a level is told to each entry that is a LevelActivities and has a row. One that fails is passed.
class EntryActivities final : public LevelActivities {
    static std::vector<LevelActivities*> Events() {
        std::vector<LevelActivities*> events;
        for (PopupEntry* entry : PopupEntry::All())
            if (auto* event = entry->As<LevelActivities>(); event && entry->Row()) events.push_back(event);
        return events;
    }
    template <class Call, class... Args>
    static void Tell(Call call, Args&&... args) {
        for (LevelActivities* event : Events()) Safely("an event of the level", [&] { (event->*call)(args...); });
    }
    template <class T>
    static std::vector<T> Gather(std::vector<T> (LevelActivities::*call)(const LevelStart&), const LevelStart& start) {
        std::vector<T> all;
        for (LevelActivities* event : Events())
            Safely("an event of the level", [&] { std::ranges::move((event->*call)(start), std::back_inserter(all)); });
        return all;
    }

    void CountTask(int taskType, int count) override { Tell(&LevelActivities::CountTask, taskType, count); }
    void OnItemUse(int item) override { Tell(&LevelActivities::OnItemUse, item); }
    void CheckAct(LevelStart& start) override { Tell(&LevelActivities::CheckAct, start); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override { return Gather(&LevelActivities::OnWin, start); }
    void OnLose(const LevelStart& start) override { Tell(&LevelActivities::OnLose, start); }
    void OnClearAllActData() override { Tell(&LevelActivities::OnClearAllActData); }
    void OnLeave(const LevelStart& start, Ym_FightResultState result) override { Tell(&LevelActivities::OnLeave, start, result); }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) override {
        return Gather(&LevelActivities::ConfirmChecks, start);
    }
};

const AtGameStart activities([] { Service<LevelActivities>::Set(&Instances::Of<EntryActivities>()); });

} // namespace
