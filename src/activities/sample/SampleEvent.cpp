#include "activities/sample/SampleEvent.h"

#include "activities/frame/level/Collecting.h"
#include "activities/sample/SamplePopup.h"
#include "activities/sample/SampleSave.h"
#include "level/control/LevelStart.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

static const PopupEntry::Register<SampleEvent> sample;
static const TextId BasketIsFull{9606013};
static const AssetKey berry("Assets/Kitchen/Act_Sample/map/Sprite/berry.png");
static const AssetKey counter("Assets/Kitchen/Act_Sample/fight/Prefab/ActTopbarIcon.prefab");
static const AssetKey orderIcon("Assets/Kitchen/Act_Sample/fight/Prefab/ActOrderIcon.prefab");
static const AssetKey sidePanel("Assets/Kitchen/Act_Sample/fight/Prefab/ActIcon_LevelPanel.prefab");
static constexpr Ym_FightActType Berries{99};
static constexpr int Rivals[] = {6, 18};

static SampleSave& Save() { return SampleSave::Instance(); }

Task<> SampleEvent::Open(PopupDataConfig& row, bool automatic) {
    m_Latch.ShowRedDot = false;
    Save().SetIntroduced(true);
    RefreshIcon();
    return PopupBase::Show<SamplePopup>(row, automatic);
}

// ---------------------------------------------------------------- its rounds

// A gift that is owed holds the next round back, until the map has settled it.
PopupEntry::Round SampleEvent::BeforeRestart(PopupDataConfig&) { return Save().OwesGift() ? Round::StaysClosed : Round::Restarts; }
void SampleEvent::OnFinished(PopupDataConfig&) { Save().SetBerries(0); }

void SampleEvent::NewRound() {
    Save().SetBerries(0);
    Save().SetIntroduced(false);
}

// ---------------------------------------------------------------- on the map

bool SampleEvent::HeedsDailyLimit(const PopupDataConfig&) const { return !Save().OwesGift(); }
bool SampleEvent::PopsUp(const PopupDataConfig& row) const {
    return PopupEntry::PopsUp(row) && (!Save().Introduced() || Save().OwesGift());
}
bool SampleEvent::KeepsIcon(const PopupDataConfig&) const { return Save().OwesGift(); }
bool SampleEvent::LeadsToPlay(const PopupDataConfig&) const { return Save().OwesGift(); }
IconDot SampleEvent::RedDot(const PopupDataConfig&) {
    return Save().OwesGift() ? IconDot::Number(1) : IconDot{m_Latch.Update(GetCurrentRankState())};
}

Task<> SampleEvent::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (!row || !Save().OwesGift()) co_return;
    bool runs = row->IsAvailable();
    if (moment == MapMoment::Tips && runs) FloatTips::ShowTips(BasketIsFull());
    if (moment == MapMoment::Settlement && !runs) co_await Open(*row, true);
}

// ---------------------------------------------------------------- counting

void SampleEvent::CheckAct(LevelStart& start) {
    if (!start.params.isFlagLevel) return;
    start.params.m_ActDataList.push_back({.ActType = Berries,
                                          .CountType = YmEnum_ActCollectType::糖果,
                                          .WinDouble = DoublePoints::Run(),
                                          .counter = counter,
                                          .orderIcon = orderIcon});
}

std::vector<LevelAward> SampleEvent::OnWin(const LevelStart&) {
    const Ym_FightActData found = Collected(Berries);
    const int berries = SampleSave::BerriesForAWin + found.RealCount;
    Pick(found.WinDouble ? 2 * berries : berries);
    return {{.rewardType = Ym_RewardType::糖果_糖果数, .count = berries, .rewardIcon = berry, .ShowDoubleAni = found.WinDouble}};
}

std::string SampleEvent::SidePanel(const LevelStart&) { return sidePanel; }

std::vector<Ym_ActFightConfirmCheck> SampleEvent::ConfirmChecks(const LevelStart&) {
    return {{.Order = 150, .items = {{.Icon = berry, .Count = SampleSave::BerriesForAWin + Collected(Berries).RealCount}}}};
}

void SampleEvent::Pick(int berries) {
    Save().SetBerries(Save().Berries() + berries);
    m_JustPicked += berries;
}

YmLocRankState SampleEvent::GetCurrentRankState() const { return Row()->IsAvailable() ? YmLocRankState::正常 : YmLocRankState::超时结束; }

Competition::Standing SampleEvent::GetStanding(const PopupDataConfig& row) {
    int ahead = int(std::ranges::count_if(Rivals, [](int berries) { return berries > Save().Berries(); }));
    return {.opened = Save().Introduced(), .over = !row.IsAvailable(), .rank = ahead + 1};
}
