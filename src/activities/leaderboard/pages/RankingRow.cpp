#include "activities/leaderboard/pages/RankingRow.h"

#include "engine/core/Log.h"
#include "userdata/profile/AvatarDataManager.h"

static const Ref<Picture>& NthOrLast(const std::vector<Ref<Picture>>& pictures, std::ptrdiff_t index) {
    return pictures.at(size_t(std::min(index, std::ssize(pictures) - 1)));
}

void RankingRow::UpdateView(const YmLocRankDataAI& entry, const CompetitionManager::Rewards& bands) {
    if (!m_Ground) Bind(*GetNode());
    m_Bands = bands;
    _userName->SetText(CompetitionManager::NameOf(entry));
    m_Score->SetText(std::to_string(entry.Score));
    if (entry.IsPlayer) _avatar->ShowPlayer();
    else _avatar->Show(entry.Icon, entry.IconBorder);
    if (!entry.IsPlayer && !AvatarDataManager::Instance().IsAvatarExist(entry.Icon)) Log::Warning("a rival has the avatar {}", entry.Icon);
    SetRank(entry.Rank);
}

void RankingRow::SetRank(int rank) {
    _rank = rank;
    const bool medal = rank <= std::ssize(m_Medals);
    m_Ground->m_Picture = NthOrLast(m_Grounds, rank - 1);
    _rankBg->m_Picture = NthOrLast(m_Medals, rank - 1);
    _rankBg->GetNode()->SetActive(medal);
    _rankNumber->GetNode()->SetActive(!medal);
    for (Text* number : {m_MedalNumber.Get(), _rankNumber.Get()}) number->SetText(std::to_string(rank));

    const auto band = std::ranges::find_if(m_Bands, [&](auto* row) { return row->Holds(rank); });
    _rankingRewardConfig = band == m_Bands.end() ? nullptr : *band;
    m_Box->GetNode()->SetActive(_rankingRewardConfig);
    m_Box->m_Picture = NthOrLast(m_Boxes, band - m_Bands.begin());
}
