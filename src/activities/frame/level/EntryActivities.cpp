/*
 * Serves the level as one LevelActivities object by passing calls on to the calendar entries that
 * implement the same interface. Notifications and collected lists go through Running, in its
 * order, while questions about a level type go to the one entry that Owner finds. Those calls are
 * wrapped in Safely one by one, so an entry that throws doesn't keep the next from its turn. The
 * object keeps no state: the events are looked up afresh for a call, from the calendar and the
 * current level.
 */
#include "activities/frame/level/Ym_ActFightDropContainer.h"
#include "activities/frame/level/Ym_ActFightLeftIcon.h"
#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "level/control/Ym_FightManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr std::string_view AnEvent = "an event of the level";

// The register: it stands for all entries that are LevelActivities. One that fails is logged and passed.
class EntryActivities final : public LevelActivities {
    static const LevelStart& Current() { return Ym_FightManager::Instance().Current(); }

    static LevelActivities* Owner(LevelType type) {
        LevelActivities* owner = nullptr;
        for (LevelActivities* event : PopupEntry::All<LevelActivities>())
            Safely(AnEvent, [&] { owner = !owner && event->KindOf(type) ? event : owner; });
        return owner;
    }

    // In the table's order, and then the one whose level it is, if its time is up.
    static std::vector<LevelActivities*> Running() {
        std::vector<LevelActivities*> events;
        auto join = [&](LevelActivities* event) {
            // Drops null and repeats, so an owner whose row was already joined isn't told
            // everything twice.
            if (event && !std::ranges::count(events, event)) events.push_back(event);
        };
        for (PopupDataConfig& row : PopupManager::Instance().PopupDataConfigs())
            if (auto* event = row.Entry().As<LevelActivities>(); event && row.TakesPart())
                Safely(row.resourceName, [&] { join(row.IsAvailable() ? event : nullptr); });
        // The owner joins without a look at its row, so a level begun before its event ended still
        // reports its result to that event.
        join(Owner(Current().params.type));
        return events;
    }

    template <class Call, class... Args>
    static void Tell(Call call, Args&&... args) {
        // The arguments are passed as lvalues and not forwarded: the same ones serve each event in
        // turn, and a move would leave later events with emptied values. What one event changes in
        // CheckAct's start is seen by the next.
        for (LevelActivities* event : Running()) Safely(AnEvent, [&] { (event->*call)(args...); });
    }
    template <class Call>
    static auto Gather(Call call, const LevelStart& start) {
        std::invoke_result_t<Call, LevelActivities&, const LevelStart&> all;
        // Elements are moved out of each event's own result and appended, so the list keeps the
        // order of Running. An event that throws in its call adds nothing.
        for (LevelActivities* event : Running())
            Safely(AnEvent, [&] { std::ranges::move((event->*call)(start), std::back_inserter(all)); });
        return all;
    }
    // type_identity_t leaves Argument to be deduced from the member pointer alone. Otherwise a
    // call with a const LevelStart& would deduce two different types and not compile.
    template <class T, class Argument>
    static T AskOwner(LevelType type, T (LevelActivities::*call)(Argument) const, std::type_identity_t<Argument> argument) {
        // This value is also the answer when nobody owns the level or the owner throws: nullopt
        // for KindOf and PauseTitle, false for CanRestart.
        T answer{};
        if (LevelActivities* owner = Owner(type)) Safely(AnEvent, [&] { answer = (owner->*call)(argument); });
        return answer;
    }

    void CheckAct(LevelStart& start) override { Tell(&LevelActivities::CheckAct, start); }
    void OnRunning(const LevelStart& start) override { Tell(&LevelActivities::OnRunning, start); }
    void CountTask(int taskType, int count) override { Tell(&LevelActivities::CountTask, taskType, count); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override { return Gather(&LevelActivities::OnWin, start); }
    void OnLose(const LevelStart& start) override { Tell(&LevelActivities::OnLose, start); }
    void OnClearAllActData(const LevelStart& start) override { Tell(&LevelActivities::OnClearAllActData, start); }
    void OnLeave(const LevelStart& start, Ym_FightResultState result) override { Tell(&LevelActivities::OnLeave, start, result); }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        return Gather(&LevelActivities::ConfirmChecks, start);
    }

    std::optional<LevelKind> KindOf(LevelType type) const override { return AskOwner(type, &LevelActivities::KindOf, type); }
    std::optional<Title> PauseTitle(const LevelStart& start) const override {
        return AskOwner(start.params.type, &LevelActivities::PauseTitle, start);
    }
    bool CanRestart(const LevelStart& start) const override { return AskOwner(start.params.type, &LevelActivities::CanRestart, start); }
    Task<bool> ShowResult(bool won, std::vector<LevelAward> awards) override {
        LevelActivities* owner = Owner(Current().params.type);
        // False tells the caller that no event owns this level and nothing was shown. An exception
        // from the owner's own ShowResult isn't caught here and reaches whoever awaits it.
        if (!owner) co_return false;
        co_return co_await owner->ShowResult(won, std::move(awards));
    }

    void ShowTags(Node& column, Ym_ActFightDropEntryType popup, const LevelStart& start) override {
        column.GetOrAdd<Ym_ActFightDropContainer>()->Show(popup, start);
    }
    void ShowLeftIcons(Node& column, YmUIDialog& popup, const LevelStart& start) override {
        column.GetOrAdd<Ym_ActFightLeftIcon>()->Init(popup, start).Forget();
    }
    Task<> AddSideOffer(Node& into) override {
        // The node can be destroyed while a panel loads, so it is watched through a Ref and tested
        // again before anything is put into it.
        Ref<Node> pages(&into);
        for (LevelActivities* event : Running()) {
            // Kept outside the lambda because the load must be awaited in the coroutine itself. It
            // stays empty if SidePanel throws, and then the event is skipped like one without a
            // panel.
            std::string key;
            Safely(AnEvent, [&] { key = event->SidePanel(Current()); });
            if (key.empty()) continue;
            Ref<Template> panel = co_await YmGameResManager::LoadPrefab(key);
            if (panel && pages) panel->Instantiate(pages.Get());
        }
    }
};

const AtGameStart activities([] { Service<LevelActivities>::Set(&Instances::Of<EntryActivities>()); });

} // namespace
