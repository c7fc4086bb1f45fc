#include "activities/scenes/SceneEvent.h"
#include "activities/yacht/YachtDataManager.h"
#include "engine/core/Log.h"
#include "userdata/analytics/SGameLevelStats.h"

namespace {

// The Yacht Cruise: twenty levels on deck, with a gift behind every fifth. A loss goes back to the last gift.
class YachtEvent final : public SceneEvent {
public:
    YachtEvent()
        : SceneEvent({.name = "YachtActivity",
                      .type = LevelType::Yacht,
                      .kind = {.coin = "Assets/Kitchen/Act_Season/map/Sprites/coin_icon.png", .devicesFromTable = true},
                      .model = 2,
                      .card = "Assets/Kitchen/Act_YachtActivity/map/Prefab/YachtActivity.prefab",
                      .rules = "Assets/Kitchen/Act_YachtActivity/map/Prefab/popup_yacht_tips.prefab",
                      .complete = "Assets/Kitchen/Act_YachtActivity/map/Prefab/popup_yachtcomplete.prefab",
                      .start = "Assets/Kitchen/Act_YachtActivity/fight/Prefab/popup_level_yacht.prefab",
                      .lose = "Assets/Kitchen/Act_YachtActivity/fight/Prefab/lose_yacht.prefab",
                      .win = "Assets/Kitchen/Act_YachtActivity/fight/Prefab/win_yacht.prefab",
                      .warning = "Assets/Kitchen/Act_YachtActivity/fight/Prefab/popup_Quit_progress_Yacht.prefab",
                      .panel = "Assets/Kitchen/Act_YachtActivity/fight/Prefab/ConfirmProgress_Yacht.prefab",
                      .warningOrder = 40,
                      .introduced = &Yacht().m_Save.introduced,
                      .inLevel = &Yacht().m_Save.inLevel,
                      .restarts = true,
                      .teachesAfterLoss = true,
                      .begins = "开始关卡：{1}-{2}-{3}[{4}] (0)",
                      .noTables = "游艇活动关卡配置错误,fc is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}",
                      .noRow = "游艇活动关卡配置错误,cfg is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}"}) {}

private:
    static constexpr auto InLevel = SGameLevelStats::Stat::当前游艇活动是否进入战斗;

    void TurnRound(PopupDataConfig& row) override {
        SceneEvent::TurnRound(row);
        if (row.IsAvailable() && !Yacht().HasKitchen()) Yacht().ResetKitchenData(false); // a save from the cloud comes without a deck
    }
    // Its deck and level are statistics, and so is this.
    void SetInLevel(bool inLevel) override {
        SceneEvent::SetInLevel(inLevel);
        auto& stats = SGameLevelStats::Instance();
        inLevel ? stats.Set(InLevel, 1) : stats.Delete(InLevel);
    }
    bool WasInLevel() const override { return SceneEvent::WasInLevel() || SGameLevelStats::Instance().Get(InLevel) > 0; }

    int GetUserLevel() const override { return Yacht().GetCurrentUserLevel(); }
    bool HasProgressAtStake() const override { return GetUserLevel() != YachtDataManager::StageStart(GetUserLevel()); }
    void OnSaveLoss() override { Yacht().ResetPhaseLevel(); }
    std::vector<LevelAward> OnSaveWin() override {
        Yacht().IncreaseCurrentUserLevel(1);
        return {};
    }
    void PayDueGifts() override {
        for (const YachtRewardConfig& gift : Yacht().RewardConfigs())
            if (gift.isAwardAvailable() && !gift.IsAwardObtained()) PayLate(gift.Gift(), [&] { gift.SetAwardObtained(); });
    }
    void ResetRun(bool nextRound) override { Yacht().ResetKitchenData(nextRound); }

    Task<LevelId> NextLevel(std::string) override {
        const int deck = co_await Yacht().GetCurrentUserKitchenId();
        co_return LevelId{YachtDataManager::World, deck, GetUserLevel(), 1};
    }

    const CF2_1* LevelRow(Ym_FightConfig& tables, LevelId& id) override {
        if (const CF2_1* row = SceneEvent::LevelRow(tables, id)) return row;
        Log::Error("{}", fmt::format(fmt::runtime(Is.noRow), Is.name, id.world, id.kitchen, id.level, id.star));
        id.level = 1;
        return SceneEvent::LevelRow(tables, id);
    }
};
const PopupEntry::Register<YachtEvent> yacht;

} // namespace
