#pragma once
#include "activities/leaderboard/CompetitionManager.h"
#include "economy/rewards/YmGiftBoxRewardView.h"
#include "engine/text/Text.h"
#include "userdata/profile/AvatarFace.h"

// One participant of a RankingList: place, face, name, score, and the box that this place earns.
class RankingRow final : public Component, public Bound {
    COMPONENT(RankingRow)
public:
    std::function<void(RankingRow&)> _giftBoxClickCallback;

    static void ShowWho(const YmLocRankDataAI& entry, AvatarFace& face, Text& name);
    void UpdateView(const YmLocRankDataAI& entry, const CompetitionManager::Rewards& bands);
    void UpdateRank(int rank); // with its medal and its box
    int Rank() const { return _rank; }
    const RankingRewardConfig* Band() const { return _rankingRewardConfig; } // none: it earns nothing
    YmRewardGift& Gift() const { return *m_Gift; }

    void Describe(Fields& f) override { f("grounds", &m_Grounds), f("medals", &m_Medals), f("boxes", &m_Boxes); }

private:
    std::vector<Ref<Picture>> m_Grounds, m_Medals; // from the first place on; the last ground is that of all others
    std::vector<Ref<Picture>> m_Boxes;             // from the best band on
    CompetitionManager::Rewards m_Bands;
    const RankingRewardConfig* _rankingRewardConfig = nullptr;
    int _rank = 0;

    Child<Image> m_Ground{this, "bg"}, _rankBg{this, "rank/bg"}, m_Box{this, "giftbox"};
    Child<Text> m_MedalNumber{this, "rank/bg/text"}, _rankNumber{this, "rank/text"};
    Child<Text> _userName{this, "name/Text"}, m_Score{this, "score/count"};
    Child<AvatarFace> _avatar{this, "avatar"};
    Child<YmRewardGift> m_Gift{this, "giftbox"};
    Tap m_OnBox{this, "giftbox", &RankingRow::OnGiftBtnClicked};

    void UpdateGifgBox();
    void OnGiftBtnClicked() { _giftBoxClickCallback(*this); }
};
