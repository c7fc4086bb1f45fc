#include "activities/sample/SampleInLevel.h"

#include "activities/frame/EventRules.h"
#include "activities/frame/level/Collecting.h"
#include "activities/frame/level/Ym_ActFightDrop.h"
#include "economy/calendar/PopupManager.h"
#include "level/control/LevelStart.h"

namespace {

const AssetKey berry("Assets/Kitchen/Act_Sample/map/Sprite/berry.png");
const AssetKey counter("Assets/Kitchen/Act_Sample/fight/Prefab/ActTopbarIcon.prefab");
const AssetKey orderIcon("Assets/Kitchen/Act_Sample/fight/Prefab/ActOrderIcon.prefab");
const AssetKey sidePanel("Assets/Kitchen/Act_Sample/fight/Prefab/ActIcon_LevelPanel.prefab");
const AssetKey rules("Assets/Kitchen/Act_Sample/map/Prefab/tips.prefab");
constexpr Ym_FightActType OnTables{99};
constexpr int ForAWin = 12, Rivals[] = {6, 18};

} // namespace

// ---------------------------------------------------------------- counting

void SampleInLevel::CheckAct(LevelStart& start) {
    if (!start.params.isFlagLevel) return;
    start.params.m_ActDataList.push_back({.ActType = OnTables,
                                          .CountType = YmEnum_ActCollectType::糖果,
                                          .WinDouble = DoublePoints::Run(),
                                          .counter = counter,
                                          .orderIcon = orderIcon});
}

std::vector<LevelAward> SampleInLevel::OnWin(const LevelStart&) {
    const Ym_FightActData found = Collected(OnTables);
    const int berries = ForAWin + found.RealCount;
    Pick(found.WinDouble ? 2 * berries : berries);
    return {{.rewardType = Ym_RewardType::糖果_糖果数, .count = berries, .rewardIcon = berry, .ShowDoubleAni = found.WinDouble}};
}

int SampleInLevel::LeftIconScore(bool) const { return ForAWin; }
std::string SampleInLevel::SidePanel(const LevelStart&) const { return sidePanel; }

std::vector<Ym_ActFightConfirmCheck> SampleInLevel::ConfirmChecks(const LevelStart&) const {
    return {{.Order = 150, .items = {{.Icon = berry, .Count = ForAWin + Collected(OnTables).RealCount}}}};
}

// ---------------------------------------------------------------- the race

YmLocRankState SampleInLevel::GetCurrentRankState() const {
    return PopupManager::Instance().GetPopupDataConfigByResourceName("Sample")->IsAvailable() ? YmLocRankState::正常
                                                                                              : YmLocRankState::超时结束;
}

Competition::Standing SampleInLevel::GetStanding(const PopupDataConfig& row) const {
    const auto ahead = std::ranges::count_if(Rivals, [this](int berries) { return berries > Berries(); });
    return {.opened = Introduced(), .over = !row.IsAvailable(), .rank = int(ahead) + 1};
}

// ---------------------------------------------------------------- its tag, and its page beside an offer

namespace {

class SampleTag final : public Ym_ActFightDrop {
    COMPONENT(SampleTag)

    Child<Text> m_Berries{this, "board/berries"};

    Task<> OnInit() override { co_return m_Berries->SetText(PopupEntry::All<SampleInLevel>().front()->Basket()); }
};

class SampleSidePanel final : public Component, public Bound {
    COMPONENT(SampleSidePanel)

    Tap m_OnTap{this, "Bg/btn_act", &SampleSidePanel::OnBtn_btn_act};

    void Awake() override { Bind(*GetNode()); }
    Task<> OnBtn_btn_act() { return EventRules::ShowTips({.key = rules}); }
};

} // namespace
