#include "activities/cookingcompetition/CookingCompetitionManager.h"
#include "activities/frame/level/Collecting.h"
#include "activities/leaderboard/CompetitionEntry.h"
#include "activities/leaderboard/pages/RankingPage.h"
#include "level/control/LevelStart.h"

namespace {

const AssetKey page("Assets/Kitchen/Act_CookingCompetition/map/Prefab/MainPopup.prefab");
const AssetKey rules("Assets/Kitchen/Act_CookingCompetition/map/Prefab/tips.prefab");
const AssetKey dish("Assets/Kitchen/Act_CookingCompetition/map/Sprites/icon.png");
const AssetKey counter("Assets/Kitchen/Act_CookingCompetition/fight/Prefab/ActTopbarIcon.prefab");

class CookingCompetitionEntry final : public CompetitionEntry {
    CookingCompetitionManager& Manager() const override { return CookingCompetitionManager::Instance(); }
    std::string PopupKey(const PopupDataConfig&) const override { return page; }
    int MapReturnOrder() const override { return 40; }

    void TurnRound(PopupDataConfig& row) override {
        CompetitionEntry::TurnRound(row);
        Manager().Meet();
    }
    bool Counts() const { return Manager().IsActAvailable() && Runs(); }
    Task<> OpenPage(PopupDataConfig&, bool automatic) override {
        return RankingPage::Show(Manager(), {.key = page, .rules = rules, .automatic = automatic, .entrance = "act_pop_in"});
    }
    bool AddScore(PopupDataConfig&, int dishes) override {
        if (Counts()) Manager().IncreaseUserDishes(dishes);
        return true;
    }

    // ---- in a level
    void CheckAct(LevelStart& start) override {
        if (!start.params.isFlagLevel || !Counts()) return;
        start.params.m_ActDataList.push_back({.ActType = Plates, .CountType = YmEnum_ActCollectType::盘子, .counter = counter});
    }
    std::vector<LevelAward> OnWin(const LevelStart&) override {
        const int dishes = Collected(Plates).RealCount;
        if (dishes < 1 || !Runs()) return {};
        Manager().IncreaseUserDishes(dishes);
        return {{.rewardType = Ym_RewardType::厨艺比拼_盘子数, .count = dishes, .rewardIcon = dish}};
    }
    std::vector<Ym_ActFightConfirmCheck> ConfirmChecks(const LevelStart&) const override {
        const int dishes = Collected(Plates).RealCount;
        if (dishes < 1) return {};
        return {{.Order = 140, .items = {{.Icon = dish, .Count = dishes}}}};
    }
};
const PopupEntry::Register<CookingCompetitionEntry> cookingCompetition;

} // namespace
