#include "activities/Daily.h"
#include "economy/icons/Competition.h"
#include "engine/frame/Frame.h"
#include "level/control/LevelActivities.h"
#include "level/control/LevelStart.h"
#include "userdata/saves/KilledSaves.h"

namespace {

// All rows of the game, for a player whom every gate lets pass.
struct Questions : Daily, KilledSaves {
    Questions() { Popups().m_Admits = {}; }

    static void AskEverything() {
        const LevelStart start{.params = {.isFlagLevel = true, .isBlueLevel = true}};
        for (const PopupDataConfig& row : Popups().PopupDataConfigs()) {
            PopupEntry& entry = row.Entry();
            row.IsAvailable(), row.IsAvailable(true), row.IsActivityFinished(), row.GetLeftCountDownTime(), row.GetCountDownStartTime();
            row.IsDailyDisplayCountAvailable(), row.IsPopupIntervalAvailable(), row.GetPopupResourcePath(), row.GetFloatResourcePath();
            entry.IsListed(row), entry.KeepsIcon(row), entry.PopsUp(row), entry.PopsUpLast(row), entry.LeadsToPlay(row), entry.RedDot(row);
            if (auto* competition = entry.As<Competition>()) competition->GetStanding(row);
            if (auto* level = entry.As<LevelActivities>()) level->ConfirmChecks(start), level->HasLeftIcon(start), level->SidePanel(start);
        }
        for (auto panel : {FloatPosition::Left, FloatPosition::Right, FloatPosition::Bottom, FloatPosition::Top})
            Popups().GetAvailableFloatConfig(panel);
        Popups().BuildQueue(), Popups().GetFightAvailablePopConfig(), Popups().LeadingToPlay();
    }
};

TEST_F(Questions, ChangeNoSaveOnAnyDayOfTheYear) {
    constexpr double Step = 2.3 * Stamps::Day; // meets all weekdays and hours
    for (double day = 0; day < 365 * Stamps::Day; day += Step) {
        const Folder before = Now();
        AskEverything();
        ASSERT_EQ(Now(), before) << YmTimeSystem::GetCurrentDateTime().Text("yyyy-MM-dd HH:mm");
        Popups().TurnRounds();
        for (PopupDataConfig& row : Popups().PopupDataConfigs())
            if (row.IsAvailable()) row.BeginWhenShown(), row.Entry().AddScore(row, 3);
        const Folder turned = Now();
        AskEverything();
        ASSERT_EQ(Now(), turned) << YmTimeSystem::GetCurrentDateTime().Text("yyyy-MM-dd HH:mm");
        Time::Pass(Step);
    }
}

} // namespace
