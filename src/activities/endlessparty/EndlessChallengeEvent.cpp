#include "activities/endlessparty/EndlessChallengeDataManager.h"
#include "activities/endlessparty/Ym_FightManager_EndlessChallenge.h"
#include "activities/frame/EventCompletePopup.h"
#include "activities/scenes/SceneEvent.h"
#include "economy/icons/RemotePackFloatItem.h"
#include "level/control/LevelFlow.h"
#include "userdata/map/MapDataManager.h"
#include "userdata/saves/AllOrNothing.h"

namespace {

Ym_FightManager_EndlessChallenge& Levels() { return Ym_FightManager_EndlessChallenge::Instance(); }

// The Endless Challenge, which players know as Endless Party: what remains to play when the last open kitchen is done.
class EndlessChallengeEvent final : public SceneEvent {
public:
    EndlessChallengeEvent()
        : SceneEvent({.name = EndlessChallengeDataManager::RowName,
                      .type = LevelType::EndlessChallenge,
                      .kind = {.coin = "Assets/Kitchen/Act_EndlessChallenge/Fight/Sprites/icon/icon.png",
                               .music = "Assets/Kitchen/Act_EndlessChallenge/sound/bg_star_chef_cooking_show.mp3",
                               .blue = true,
                               .teachesFoods = false},
                      .model = 5,
                      .card = "Assets/Kitchen/Act_EndlessChallenge/map/Prefab/MainPopup.prefab",
                      .rules = "Assets/Kitchen/Act_EndlessChallenge/map/Prefab/Tips.prefab",
                      .complete = "Assets/Kitchen/Act_EndlessChallenge/map/Prefab/Complete.prefab",
                      .start = "Assets/Kitchen/Act_EndlessChallenge/Fight/Prefab/popup_level_EndlessChallenge.prefab",
                      .lose = "Assets/Kitchen/Act_EndlessChallenge/Fight/Prefab/popup_lose_EndlessChallenge.prefab",
                      .win = "Assets/Kitchen/Act_EndlessChallenge/Fight/Prefab/popup_win_EndlessChallenge.prefab",
                      .introduced = &EndlessChallenge().m_Run.introduced,
                      .rulesKey = "EndlessChallengeActivityGuideKey",
                      .flagLevels = true,
                      .begins = "开始星厨秀关卡：{1}-{2}-{3}[{4}]",
                      .noTables = "星厨秀活动关卡配置错误,fc is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}",
                      .noRow = "星厨秀活动关卡配置错误,cfg is null：[{0}]wid={1}, kitchenId={2}, level={3}, star={4}"}) {}

private:
    // ---- on the map
    bool IsAvailable(const PopupDataConfig& row, bool countsLevels) const override {
        return MapDataManager::Instance().IsAllWorldComplete() && SceneEvent::IsAvailable(row, countsLevels);
    }
    void TurnRound(PopupDataConfig& row) override {
        if (!MapDataManager::Instance().IsAllWorldComplete()) {
            PayDueGifts();
            return EndlessChallenge().Wipe(row);
        }
        SceneEvent::TurnRound(row);
        if (row.IsOver() && !row.IsActivityFinished())
            AllOrNothing::Write([&] {
                row.SetActivityFinished();
                row.ClearCountDownStartTime();
            });
    }
    void ResetRun(bool) override { EndlessChallenge().BeginDay(); } // each day is a round
    void PayDueGifts() override {                                   // that were left on the day's bar
        for (const EndlessChallengeRewardData& gift : EndlessChallenge().GetRewardDatas())
            if (gift.isAwardAvailable() && !EndlessChallenge().m_Run.opened[gift.levelCount])
                PayLate(gift.reward, [&] { EndlessChallenge().m_Run.opened[gift.levelCount] = true; });
    }
    bool IsListed(const PopupDataConfig&) const override { return EndlessChallenge().IsActAvailable(); }
    bool KeepsIcon(const PopupDataConfig&) const override {
        return !EndlessChallenge().IsActAvailable() && EndlessChallenge().OwesFinishedPopup();
    }
    bool PopsUp(const PopupDataConfig&) const override { return EndlessChallenge().IsActAvailable() && !*Is.introduced; }
    bool LeadsToPlay(const PopupDataConfig&) const override { return EndlessChallenge().IsActAvailable(); }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        return EndlessChallenge().OwesFinishedPopup() ? AnnounceEnd() : SceneEvent::Open(row, automatic);
    }

    int MapReturnOrder() const override { return 10; }
    Task<> OnMapReturn(MapMoment moment, PopupDataConfig* row) override {
        co_await SceneEvent::OnMapReturn(moment, row);
        if (moment == MapMoment::Settlement && !EndlessChallenge().IsActAvailable() && EndlessChallenge().OwesFinishedPopup())
            co_await AnnounceEnd();
    }

    Task<> AnnounceEnd() {
        EndlessChallenge().MarkEnded();
        co_await EventCompletePopup::Show(Is.complete);
        RebuildIcons();
    }

    // ---- its levels
    int GetUserLevel() const override { return Ym_FightManager_EndlessChallenge::GetUserLevel(); }

    Task<LevelId> NextLevel(std::string) override {
        const BorrowedKitchen at = Levels().Kitchen();
        co_return LevelId{at.world, at.kitchen, GetUserLevel(), 1};
    }

    std::vector<LevelAward> OnSaveWin() override {
        EndlessChallenge().IncreaseCurrentPassLevelCount(1);
        return {};
    }
};
const PopupEntry::Register<EndlessChallengeEvent> endlessChallenge;

// Its icon says Start or Finished in place of a time.
class EndlessChallengeFloatItem final : public RemotePackFloatItem {
    COMPONENT(EndlessChallengeFloatItem)
    void UpdateItemView() override {
        RemotePackFloatItem::UpdateItemView();
        ShowCaption(_config->IsActivityFinished() ? Caption::Finish : Caption::Start);
    }
    void OnButtonClicked() override { OnItemClicked(); }
};

} // namespace
