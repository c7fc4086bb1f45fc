#include "activities/sample/SampleEvent.h"

#include "activities/sample/SamplePopup.h"
#include "activities/sample/SampleSave.h"
#include "ui/messages/FloatTips.h"
#include "ui/words/TextId.h"

static const PopupEntry::Register<SampleEvent> sample;
static const TextId BasketIsFull{9606013};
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

bool SampleEvent::HeedsDailyLimit(PopupDataConfig&) { return !Save().OwesGift(); }
bool SampleEvent::PopsUp(PopupDataConfig& row) { return PopupEntry::PopsUp(row) && (!Save().Introduced() || Save().OwesGift()); }
bool SampleEvent::KeepsIcon(PopupDataConfig&) { return Save().OwesGift(); }
bool SampleEvent::LeadsToPlay(PopupDataConfig&) { return Save().OwesGift(); }
IconDot SampleEvent::RedDot(PopupDataConfig&) {
    return Save().OwesGift() ? IconDot::Number(1) : IconDot{m_Latch.Update(GetCurrentRankState())};
}

Task<> SampleEvent::OnMapReturn(MapMoment moment, PopupDataConfig* row) {
    if (!row || !Save().OwesGift()) co_return;
    bool runs = row->IsAvailable();
    if (moment == MapMoment::Tips && runs) FloatTips::ShowTips(BasketIsFull());
    if (moment == MapMoment::Settlement && !runs) co_await Open(*row, true);
}

// ---------------------------------------------------------------- counting

std::vector<LevelAward> SampleEvent::OnWin(const LevelStart&) {
    if (Row()->IsAvailable()) Pick();
    return {};
}

void SampleEvent::Pick() {
    Save().SetBerries(Save().Berries() + SampleSave::BerriesForAWin);
    m_JustPicked += SampleSave::BerriesForAWin;
}

YmLocRankState SampleEvent::GetCurrentRankState() { return Row()->IsAvailable() ? YmLocRankState::正常 : YmLocRankState::超时结束; }

Competition::Standing SampleEvent::GetStanding(PopupDataConfig& row) {
    int ahead = int(std::ranges::count_if(Rivals, [](int berries) { return berries > Save().Berries(); }));
    return {.opened = Save().Introduced(), .over = !row.IsAvailable(), .rank = ahead + 1};
}
