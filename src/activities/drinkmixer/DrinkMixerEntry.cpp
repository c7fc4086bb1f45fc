#include "activities/drinkmixer/pages/DrinkMixerMainPage.h"
#include "activities/frame/EventEntryPopup.h"
#include "economy/calendar/PopupEntry.h"
#include "level/control/Ym_FightManager.h"
#include "level/rules/Ym_FightDataManager.h"

namespace {

const AssetKey bottleIcon("Assets/Kitchen/Act_DrinkMixer/map/Sprites/qw_icon.png");

class DrinkMixerEntry final : public PopupEntry, public LevelActivities {
    bool NeedShowRedDot = true; // until the page was opened with bottles in hand

    bool Serves(std::string_view name) const override { return name == "DrinkMixer"; }
    void AfterRestart(PopupDataConfig&) override { Mixer().ResetAllData(); }
    IconDot RedDot(const PopupDataConfig&) const override { return {NeedShowRedDot && Mixer().GetCurrentUserScore() > 0}; }
    bool AddScore(PopupDataConfig&, int bottles) override {
        Mixer().IncreaseUserScore(bottles);
        return true;
    }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (Mixer().IsMainPopupDisplayed()) return OpenPage(row);
        return EventEntryPopup::Show(row, automatic,
                                     {.next = [this, &row] { return OpenPage(row); },
                                      .shown = [] { Mixer().SetMainPopupDisplayed(true); },
                                      .rules = {.key = DrinkMixerMainPage::HowToPlay().key}});
    }
    Task<> OpenPage(PopupDataConfig& row) {
        if (Mixer().GetCurrentUserScore() > 0) NeedShowRedDot = false;
        co_await DrinkMixerMainPage::Show(row);
        RefreshIcon();
    }

    // ---- in a level
    static bool Counts(const LevelStart& start) { return start.params.isBlueLevel && Mixer().IsMainPopupDisplayed(); }
    static int AtStake() {
        const Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
        return Mixer().GetCurrentLevelScore(level && level->LevelCfg && level->LevelCfg->IsHard());
    }

    bool HasLeftIcon(const LevelStart&) const override { return Mixer().IsMainPopupDisplayed(); }
    int LeftIconScore(bool hard) const override { return Mixer().GetCurrentLevelScore(hard); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (!Counts(start)) return {};
        const int bottles = AtStake();
        Mixer().IncreaseUserScore(bottles);
        Mixer().SetFailedFlag(false);
        return {{.rewardType = Ym_RewardType::摇一摇活动_分数, .count = bottles, .rewardIcon = bottleIcon}};
    }
    void OnLose(const LevelStart& start) override {
        if (Counts(start)) Mixer().SetFailedFlag(true);
    }
    void OnClearAllActData(const LevelStart&) override {
        if (Mixer().IsMainPopupDisplayed()) Mixer().SetFailedFlag(true);
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        if (!Counts(start)) return {};
        return {{.Order = 130, .items = {{.Icon = bottleIcon, .Count = AtStake()}}}};
    }
};
const PopupEntry::Register<DrinkMixerEntry> drinkMixer;

} // namespace
