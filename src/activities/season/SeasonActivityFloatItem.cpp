#include "activities/season/SeasonActivityDataManager.h"
#include "economy/icons/RemotePackFloatItem.h"

// A season's icon says "soon" on its first days. Then it shows its time, and the diamonds that are still to be had.
class SeasonActivityFloatItem final : public RemotePackFloatItem {
    COMPONENT(SeasonActivityFloatItem)
    static constexpr int RankingDiamonds = 20;

    Child<Node> _trailerNode{this, "trailer"}, _tipsNode{this, "tips"};
    Child<Text> m_Diamonds{this, "tips/Text"};

    void UpdateItemView() override {
        RemotePackFloatItem::UpdateItemView();
        auto& data = SeasonActivityDataManager::Instance();
        const bool trailer = data.IsTrailerMode(*_config);
        _trailerNode->SetActive(trailer);
        _timeRoot->SetActive(!trailer);
        _tipsNode->SetActive(!trailer);
        m_Diamonds->SetText(std::to_string(data.GetNotObtainedDiamondCount(*_config) + RankingDiamonds));
    }
};
