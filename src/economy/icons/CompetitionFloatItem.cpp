#include "economy/icons/CompetitionFloatItem.h"

void CompetitionFloatItem::UpdateItem(PopupDataConfig& config) {
    m_Competition = config.Entry().As<Competition>();
    if (!m_Competition) throw std::runtime_error("its entry is no Competition");
    m_Competition->m_Latch._previousRankState = m_Competition->GetCurrentRankState();
    RemotePackFloatItem::UpdateItem(config);
}

void CompetitionFloatItem::UpdateItemView() {
    Competition::Standing standing = m_Competition->GetStanding(*_config);
    ShowCaption(!standing.opened ? Caption::Start : standing.over ? Caption::Finish : Caption::Time);
    _phaseNode->SetActive(standing.opened && standing.rank > 0);
    _phaseText->SetText(std::to_string(standing.rank));
    RemotePackFloatItem::UpdateItemView();
}

void CompetitionFloatItem::OnTimerUpdate() {
    if (!cursor || ++dt < cursor) return;
    dt = 0;
    UpdateItemView();
}

void CompetitionFloatItem::OnButtonClicked() { OnItemClicked(); }
