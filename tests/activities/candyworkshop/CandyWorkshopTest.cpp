#include "activities/candyworkshop/CDFDataManager.h"
#include "activities/Daily.h"
#include "level/control/LevelStart.h"

namespace {

struct CandyWorkshop : Daily {
    CandyWorkshop() {
        Popups().m_Admits = [](const PopupDataConfig& row) { return row.resourceName == "CDF"; };
        Popups().TurnRounds();
        ItIs("05-05 10:00");
    }
    static CDFDataManager& Candy() { return CDFDataManager::Instance(); }
    static bool Collects(bool flag) {
        LevelStart start{.params = {.isFlagLevel = flag}};
        Service<LevelActivities>::Get()->CheckAct(start);
        return !start.params.m_ActDataList.empty();
    }
};

TEST_F(CandyWorkshop, ItsPopupComesOnceARunAndBringsIconAndCandies) {
    PopupDataConfig& row = RowOf("CDF");
    auto state = [&] { return std::tuple(row.Entry().PopsUp(row), row.Entry().IsListed(row), Collects(true), Collects(false)); };
    EXPECT_EQ(state(), std::tuple(true, false, false, false));
    Candy().SetCDFPopupDisplayed(true);
    EXPECT_EQ(state(), std::tuple(false, true, true, false));
    Candy().IncreaseCandy(20);
    ItIs("05-12 10:00");
    EXPECT_EQ(state(), std::tuple(true, false, false, false));
    EXPECT_FALSE(Candy().ExsitNotObtainedAward());
}

TEST_F(CandyWorkshop, AStepIsPaidOnceItIsReached) {
    const auto steps = Candy().RewardConfigs();
    Candy().IncreaseCandy(14);
    Candy().IncreaseCandy(-5);
    EXPECT_TRUE(Candy().ProcessRewards(*steps[0]));
    EXPECT_FALSE(Candy().ProcessRewards(*steps[0]));
    EXPECT_FALSE(Candy().ProcessRewards(*steps[1]));
    Candy().IncreaseCandy(1);
    EXPECT_TRUE(Candy().ProcessRewards(*steps[1]));
    EXPECT_EQ(std::tuple(Balances::Now().coins, Balances::Now().unlimitedSeconds, Candy().GetLastAnimatedCandyCount()),
              std::tuple(60, 600, 15));
}

TEST_F(CandyWorkshop, AReachedStepIsPaidOnTheMapWhenItsRunIsOver) {
    Candy().IncreaseCandy(14);
    ItIs("05-08 10:00");
    PopupDataConfig& row = RowOf("CDF");
    const Task<> settled = row.Entry().OnMapReturn(MapMoment::Settlement, &row);
    EXPECT_TRUE(Candy().RewardConfigs()[0]->IsAwardObtained());
    EXPECT_FALSE(Candy().ExsitNotObtainedAward());
}

} // namespace
