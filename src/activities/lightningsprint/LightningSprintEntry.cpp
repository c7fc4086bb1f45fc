#include "activities/leaderboard/pages/RankingPage.h"
#include "activities/leaderboard/RaceEntry.h"
#include "activities/lightningsprint/LightningSprintManager.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "level/control/LevelStart.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/Turn.h"
#include "ui/words/TextId.h"
#include "userdata/map/MapDataManager.h"

namespace {

const AssetKey page("Assets/Kitchen/Act_LightningSprint/map/Prefab/MainPage.prefab");
const AssetKey rules("Assets/Kitchen/Act_LightningSprint/map/Prefab/tips.prefab");
const AssetKey lightningIcon("Assets/Kitchen/UI_Float/Sprites/sdcc_icon.png");
const TextId StartingGift{9303306};

Stamps::Stamp Now() { return YmTimeSystem::GetTimeStamp(true); }

class LightningSprintEntry final : public RaceEntry {
    std::optional<Receipt> m_StartingGift; // booked, and not shown yet

    LightningSprintManager& Manager() const override { return LightningSprintManager::Instance(); }
    int MapReturnOrder() const override { return 70; }
    bool AddScore(PopupDataConfig&, int lightning) override { return Manager().IncreaseUserLightning(lightning); }

    // ---- its time. Whoever joins just before midnight has the whole hour too; who has no level left could win no lightning.
    bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const override {
        return Runs() || (RaceEntry::IsAvailable(row, countsLevels) && !MapDataManager::Instance().IsAllWorldComplete());
    }
    Stamp LeftTime(const PopupDataConfig& row) const override {
        if (!Manager().GetOpenTime()) return RaceEntry::LeftTime(row);
        return std::max<Stamp>(0, LightningSprintManager::Minutes * YmTimeSystem::SecondsPerMinute - Manager().SecondsSinceOpened());
    }
    bool HourLasts() { // by the phone's clock while the server is silent, so that no win is lost
        return Manager().Opened() && LeftTime(*Row()) > 0;
    }
    void TurnRound(PopupDataConfig& row) override { // an earlier day's race that is settled today doesn't take today's away
        if (row.IsActivityFinished() && Stamps::DayNumber(row.GetCountDownStartTime()) < Stamps::DayNumber(Now()))
            row.ResetActivityFinishStatus();
        RaceEntry::TurnRound(row);
    }
    Round NextRound(PopupDataConfig& row) override {
        const bool lapsed = Now() > Stamps::FirstAfter(Stamps::Monday, row.GetCountDownStartTime());
        return !lapsed && Manager().ExsitNotObtainedAward() ? Round::StaysOpen : Round::Restarts;
    }

    // ---- its pages
    EventEntryPopup::Invitation Invitation(PopupDataConfig& row) override {
        return {.join = [this] { m_StartingGift = Manager().Join(); },
                .next = [this, &row] { return Begin(row); },
                .shown = [this] { Manager().Report("expo", 1); },
                .rules = {.key = rules}};
    }
    Task<> Begin(PopupDataConfig& row) {
        const std::optional<Receipt> gift = std::exchange(m_StartingGift, std::nullopt);
        if (!gift) co_return;
        Turn turn; // between the gift and the page no key and nothing else gets in
        co_await CommonRewardDialog::ShowReward(*gift, {.title = StartingGift()});
        co_await OpenPage(row, false);
    }
    Task<> OpenPage(PopupDataConfig&, bool automatic) override {
        return RankingPage::Show(Manager(), {.key = page, .rules = rules, .automatic = automatic, .entrance = "pop_main_in"});
    }

    // ---- in a level. Only the map's levels score, but giving up any level is a failure.
    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (start.params.isBlueLevel && start.params.type == LevelType::MainLine && HourLasts())
            Manager().IncreaseUserLightning(Manager().GetCurrentLevelLightningCount());
        return {};
    }
    void OnLose(const LevelStart& start) override {
        if (start.params.type == LevelType::MainLine || start.params.type == LevelType::Pink) Manager().IncreaseUserFailedCount();
    }
    void OnClearAllActData(const LevelStart&) override { Manager().IncreaseUserFailedCount(); }
    Ym_ActFightConfirmCheck AtStake() const override { return {.Order = 110, .items = {{.Icon = lightningIcon, .Count = 1}}}; }
};
const PopupEntry::Register<LightningSprintEntry> lightningSprint;

} // namespace
