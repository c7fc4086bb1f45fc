#include "activities/frame/EventEntryPopup.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "activities/leaderboard/pages/RankingPage.h"
#include "activities/tennismatch/TennisMatchBoardAniNode.h"
#include "activities/tennismatch/TennisMatchManager.h"
#include "level/control/LevelStart.h"

namespace {

const AssetKey invitation("Assets/Kitchen/Act_TennisMatch/map/Prefab/MainPopup.prefab");
const AssetKey page("Assets/Kitchen/Act_TennisMatch/map/Prefab/MainPage.prefab");
const AssetKey rules("Assets/Kitchen/Act_TennisMatch/map/Prefab/tips.prefab");
const AssetKey ball("Assets/Kitchen/Act_TennisMatch/map/Sprites/wqdzz_icon.png");

class TennisMatchEntry final : public CompetitionEntry {
    CompetitionManager& Manager() const override { return Tennis(); }
    std::string PopupKey(const PopupDataConfig&) const override { return invitation; }
    int MapReturnOrder() const override { return 80; }
    IconDot RedDot(const PopupDataConfig&) const override { return {Tennis().ExsitNotObtainedAward(false)}; }

    Task<> Open(PopupDataConfig& row, bool automatic) override {
        if (Tennis().Opened()) return CompetitionEntry::Open(row, automatic);
        return EventEntryPopup::Show(row, automatic, {.join = [] { Tennis().SetUserStartTennisMatch(true); }, .rules = {.key = rules}});
    }
    Task<> OpenPage(PopupDataConfig&, bool automatic) override {
        auto moveLight = [](Node& root) { root.FindIn<TennisMatchBoardAniNode>()->CheckBoardAnimation(); };
        return RankingPage::Show(Tennis(),
                                 {.key = page, .rules = rules, .automatic = automatic, .entrance = "act_pop_in", .updating = moveLight});
    }
    bool AddScore(PopupDataConfig&, int balls) override {
        if (Tennis().Plays()) Tennis().IncreaseUserScore(balls);
        return true;
    }

    // ---- in a level
    static bool Counts(const LevelStart& start) { return start.params.isBlueLevel && Tennis().Plays(); }

    bool HasLeftIcon(const LevelStart&) const override { return Tennis().Plays(); }
    int LeftIconScore(bool) const override { return Tennis().GetUserLevel(); }
    std::vector<LevelAward> OnWin(const LevelStart& start) override {
        if (!Counts(start)) return {};
        const int balls = Tennis().GetUserLevel();
        Tennis().IncreaseUserScore();
        return {{.rewardType = Ym_RewardType::网球大作战_分数, .count = balls, .rewardIcon = ball}};
    }
    void OnLose(const LevelStart& start) override {
        if (Counts(start)) Tennis().ResetUserLevel();
    }
    void OnClearAllActData(const LevelStart& start) override { OnLose(start); }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart& start) const override {
        if (!Counts(start)) return {};
        return {{.Order = 130, .items = {{.Icon = ball, .Count = Tennis().GetUserLevel()}}}};
    }
};
const PopupEntry::Register<TennisMatchEntry> tennisMatch;

} // namespace
