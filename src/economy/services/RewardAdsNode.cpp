#include "economy/services/RewardAdsNode.h"

#include "economy/services/Adverts.h"
#include "engine/scene/Fields.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "userdata/player/GUserData.h"

void RewardAdsNode::Describe(Fields& f) { f("showCount", &ShowChanceNum); }

void RewardAdsNode::Awake() {
    Own(GUserData::Instance().OnBalanceChanged().Add([this](const BalanceChange& change) {
        if (change.sub == int(GUserData::Item::免看广告)) UpdateView();
    }));
}

void RewardAdsNode::UpdateView() {
    Bind(*GetNode());
    auto* adverts = Service<Adverts>::Get();
    int chances = adverts ? adverts->SkipChances() : 0;
    bool china = YmGameConfigManager::Instance().IsChannelCN();
    _overseaNode->SetActive(!china);
    _normalINode->SetActive(china && chances < 1);
    _skipChanceNode->SetActive(china && chances > 0);
    _skipChanceCountRoot->SetActive(ShowChanceNum);
    _skipChanceCountText->SetText(std::to_string(chances));
}
