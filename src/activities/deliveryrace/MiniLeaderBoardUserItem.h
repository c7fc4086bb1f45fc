#pragma once
#include "activities/deliveryrace/MiniLeaderBoardManager.h"
#include "activities/leaderboard/board/YmLocRankData.h"
#include "activities/leaderboard/pages/RankingRow.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmGameResManager.h"
#include "userdata/profile/AvatarFace.h"

// One lane of the Delivery Race: who drives, the van with its wins, and the gift for whoever leads.
class MiniLeaderBoardUserItem final : public Component, public Bound {
    COMPONENT(MiniLeaderBoardUserItem)
public:
    std::function<void(const Node& box)> _giftBoxClickCallback;

    void SetData(const YmLocRankDataAI& entry, const std::string& giftPicture) { // the van stands where it was seen last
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

    Task<> Drive(float delay) { // to where it is now
        if (std::abs(m_Share - m_Last) <= NextToNothing) co_return;
        MiniLeaderBoardManager::Instance().UpdateRankingLastProgress(m_Share, ProgressKey());
        if (m_Last < 0) {
            co_await Tween::Value(*this, 0.f, 1.f, delay, [](float) {});
            co_await Tween::Scale(*_avatar->GetNode(), 1.f, AppearSeconds, Ease::OutBack);
        }
        co_await Tween::Move(*_carNode, PlaceAt(m_Share), DriveSeconds);
    }

    YmRewardGift& Gift() const { return *_giftNode->Get<YmRewardGift>(); }

private:
    static constexpr float BeforeTheRoad = -100, NextToNothing = 0.01f, AppearSeconds = 0.3f, DriveSeconds = 0.5f;
    float m_Last = -1, m_Share = 0; // of the road; below 0: not seen yet

    Child<AvatarFace> _avatar{this, "avatar"};
    Child<Text> _userName{this, "name/Text"}, _scoreText{this, "roadMask/road/car/text"};
    Child<Node> _bgNode{this, "bg"}, _road{this, "roadMask/road"}, _carNode{this, "roadMask/road/car"}, _giftNode{this, "giftbox"};
    Child<Node> _carBlue{this, "roadMask/road/car/blue"}, _carYellow{this, "roadMask/road/car/yellow"};
    Tap m_OnGift{this, "giftbox", &MiniLeaderBoardUserItem::OnGiftBtnClicked};

    std::string ProgressKey() const { return "_PREFIX" + GetNode()->Name(); }
    glm::vec2 PlaceAt(float share) const { return {share < 0 ? BeforeTheRoad : share * _road->Size().x, _carNode->Position().y}; }
    void OnGiftBtnClicked() { _giftBoxClickCallback(*_giftNode); }
};
