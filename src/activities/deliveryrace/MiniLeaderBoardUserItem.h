#pragma once
#include "activities/leaderboard/board/YmLocRankData.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/text/Text.h"
#include "userdata/profile/AvatarFace.h"

// One lane of the Delivery Race: who drives, the van with its wins, and the gift for whoever leads.
class MiniLeaderBoardUserItem final : public Component, public Bound {
    COMPONENT(MiniLeaderBoardUserItem)
public:
    std::function<void(const Node& box)> _giftBoxClickCallback;

    void SetData(const YmLocRankDataAI& entry, const std::string& giftPicture); // the van stands where it was seen last
    Task<> Drive(float delay);                                                  // to where it is now
    YmRewardGift& Gift() const { return *_giftNode->Get<YmRewardGift>(); }

private:
    float m_Last = -1, m_Share = 0; // of the road; below 0: not seen yet

    Child<AvatarFace> _avatar{this, "avatar"};
    Child<Text> _userName{this, "name/Text"}, _scoreText{this, "roadMask/road/car/text"};
    Child<Node> _bgNode{this, "bg"}, _road{this, "roadMask/road"}, _carNode{this, "roadMask/road/car"}, _giftNode{this, "giftbox"};
    Child<Node> _carBlue{this, "roadMask/road/car/blue"}, _carYellow{this, "roadMask/road/car/yellow"};
    Tap m_OnGift{this, "giftbox", &MiniLeaderBoardUserItem::OnGiftBtnClicked};

    std::string ProgressKey() const { return "_PREFIX" + GetNode()->Name(); }
    glm::vec2 PlaceAt(float share) const;
    void OnGiftBtnClicked() { _giftBoxClickCallback(*_giftNode); }
};
