#include "activities/leaderboard/pages/RankingRow.h"

#include "engine/core/Log.h"
#include "userdata/profile/AvatarDataManager.h"

static const Ref<Picture>& NthOrLast(const std::vector<Ref<Picture>>& pictures, std::ptrdiff_t index) {
    return pictures.at(size_t(std::min(index, std::ssize(pictures) - 1)));
}

void RankingRow::ShowWho(const YmLocRankDataAI& entry, AvatarFace& face, Text& name) {
    name.SetText(CompetitionManager::NameOf(entry));
    if (entry.IsPlayer) return face.ShowPlayer();
    face.Show(entry.Icon, entry.IconBorder);
    for (int id : {entry.Icon, entry.IconBorder})
        if (!AvatarDataManager::Instance().IsAvatarExist(id)) Log::Warning("a rival has the avatar {}", id);
}

void RankingRow::UpdateView(const YmLocRankDataAI& entry, const CompetitionManager::Rewards& bands) {
    if (!m_Ground) Bind(*GetNode());
    m_Bands = bands;
    ShowWho(entry, *_avatar, *_userName);
    m_Score->SetText(std::to_string(entry.Score));
    UpdateRank(entry.Rank);
}

void RankingRow::UpdateRank(int rank) {
    _rank = rank;
    const bool medal = rank <= std::ssize(m_Medals);
    m_Ground->m_Picture = NthOrLast(m_Grounds, rank - 1);
    _rankBg->m_Picture = NthOrLast(m_Medals, rank - 1);
    _rankBg->GetNode()->SetActive(medal);
    _rankNumber->GetNode()->SetActive(!medal);
    for (Text* number : {m_MedalNumber.Get(), _rankNumber.Get()}) number->SetText(std::to_string(rank));
    UpdateGifgBox();
}

void RankingRow::UpdateGifgBox() {
    const auto band = std::ranges::find_if(m_Bands, [&](auto* row) { return row->Holds(_rank); });
    _rankingRewardConfig = band == m_Bands.end() ? nullptr : *band;
    m_Box->GetNode()->SetActive(_rankingRewardConfig);
    m_Box->m_Picture = NthOrLast(m_Boxes, band - m_Bands.begin());
}
