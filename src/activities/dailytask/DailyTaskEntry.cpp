#include "activities/dailytask/DailyTaskDialog.h"
#include "activities/dailytask/DailyTaskTips.h"
#include "activities/frame/FullPage.h"
#include "economy/calendar/PopupEntry.h"
#include "level/control/LevelActivities.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/ScreenLessons.h"
#include "userdata/player/GUserData.h"

namespace {

// The tasks run from Monday to Monday. A week that is over keeps its icon until the map or the dialog has settled it.
class DailyTaskEntry final : public PopupEntry, public LevelActivities {
public:
    DailyTaskEntry() { Service<PlayerDailyTasks>::Set(&DailyTasks()); }

private:
    Subscription m_OnBalance = GUserData::Instance().OnBalanceChanged().Add(CountBalance);
    Subscription m_OnSaved = DailyTasks().OnSaved.Add([this] { RefreshIcon(); });
    Subscription m_OnPageClosed = FullPage::OnClosed().Add([this] { RefreshIcon(); }); // tips have waited for it

    bool Serves(std::string_view name) const override { return name == "DailyTask"; }

    // ---- its week
    Stamp CountDownStart(const PopupDataConfig& row) const override {
        const Stamp stored = PopupEntry::CountDownStart(row);
        return Stamps::Latest(Stamps::Monday, stored ? stored : YmTimeSystem::GetTimeStamp());
    }
    void TurnRound(PopupDataConfig& row) override {
        if (!row.IsProductInAvailableLevel()) return;
        row.UpdateCountDownStartTime(row.GetCountDownStartTime());
        DailyTasks().CheckNewDay();
    }
    bool IsAvailable(const PopupDataConfig& row, bool) const override {
        return row.IsProductInAvailableLevel() && row.GetCountDownStartTime() <= YmTimeSystem::GetTimeStamp();
    }
    static void BeginWeek() {
        DailyTasks().ClearData();
        RebuildIcons();
    }

    // ---- on the map
    bool PopsUp(const PopupDataConfig& row) const override {
        return PopupEntry::PopsUp(row) && !ScreenLessons::Due(DailyTaskDialog::Lesson) && DailyTasks().ExistNotObtainedPhaseAward();
    }
    IconDot RedDot(const PopupDataConfig&) const override { return {DailyTasks().ExistNotViewedTask()}; }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        DailyTasks().CheckWeekEnd();
        co_await PopupBase::Show<DailyTaskDialog>(row, automatic);
        if (std::exchange(DailyTasks().IsCheckAwardAction, false) && !DailyTasks().ExistNotObtainedPhaseAward()) BeginWeek();
    }

    int MapReturnOrder() const override { return 50; }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override {
        if (!row || !row->IsAvailable()) co_return;
        if (moment == MapMoment::Tips) co_await DailyTaskTips::CheckTips();
        else if (!DailyTasks().CheckWeekEnd()) co_return;
        else if (DailyTasks().ExistNotObtainedPhaseAward()) co_await Open(*row, true);
        else BeginWeek();
    }

    // ---- what counts
    void CountTask(int taskType, int count) override { DailyTasks().IncreaseNumberOfTaskCompletions(taskType, count); }
    bool AddScore(PopupDataConfig&, int points) override {
        DailyTasks().IncreaseUserScore(points);
        return true;
    }
    static void CountBalance(const BalanceChange& balance) {
        using enum Enum_DailyTaskConfig_TaskType;
        auto count = [&](auto earned, auto spent) {
            DailyTasks().IncreaseNumberOfTaskCompletions(int(balance.change > 0 ? earned : spent), std::abs(balance.change));
        };
        if (balance.key == GUserData::Key::S_金币) count(赚取金币数量, 花费金币数量);
        if (balance.key == GUserData::Key::S_钻石) count(赚取钻石数量, 花费钻石数量);
    }
};
const PopupEntry::Register<DailyTaskEntry> dailyTask;

} // namespace
