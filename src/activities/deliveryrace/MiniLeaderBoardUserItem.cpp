#include "activities/deliveryrace/MiniLeaderBoardUserItem.h"

#include "activities/deliveryrace/MiniLeaderBoardManager.h"
#include "activities/leaderboard/pages/RankingRow.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/YmGameResManager.h"

constexpr float BeforeTheRoad = -100, NextToNothing = 0.01f, AppearSeconds = 0.3f, DriveSeconds = 0.5f;

void MiniLeaderBoardUserItem::SetData(const YmLocRankDataAI& entry, const std::string& giftPicture) {
    auto& race = MiniLeaderBoardManager::Instance();
    Bind(*GetNode());
    RankingRow::ShowWho(entry, *_avatar, *_userName);
    _scoreText->SetText(std::to_string(entry.Score));
    _bgNode->SetActive(entry.IsPlayer);
    _carBlue->SetActive(entry.IsPlayer);
    _carYellow->SetActive(!entry.IsPlayer);
    _giftNode->SetActive(entry.Rank == 1);
    YmGameResManager::SetSprite(*_giftNode->Get<Image>(), giftPicture);

    m_Last = race.GetRankingLastProgress(ProgressKey());
    m_Share = std::clamp(float(entry.Score) / float(std::max(1, race.GetCurrentRankTargetScore())), 0.f, 1.f);
    _avatar->GetNode()->SetScale(m_Last < 0 ? 0.f : 1.f);
    _carNode->SetPosition(PlaceAt(m_Last));
}

Task<> MiniLeaderBoardUserItem::Drive(float delay) {
    if (std::abs(m_Share - m_Last) <= NextToNothing) co_return;
    MiniLeaderBoardManager::Instance().UpdateRankingLastProgress(m_Share, ProgressKey());
    if (m_Last < 0) {
        co_await Tween::Value(*this, 0.f, 1.f, delay, [](float) {});
        co_await Tween::Scale(*_avatar->GetNode(), 1.f, AppearSeconds, Ease::OutBack);
    }
    co_await Tween::Move(*_carNode, PlaceAt(m_Share), DriveSeconds);
}

glm::vec2 MiniLeaderBoardUserItem::PlaceAt(float share) const {
    return {share < 0 ? BeforeTheRoad : share * _road->Size().x, _carNode->Position().y};
}
