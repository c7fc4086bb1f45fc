#pragma once
#include "activities/treasurehunt/TreasureHuntRewardConfig.h"
#include "engine/motion/Tween.h"
#include "ui/widgets/PropsItem.h"

// The cell of a prize, wherever a hunt shows one: the kit's <hunt-cell>.
class TreasureHuntPropsItem final : public PropsItem {
    COMPONENT(TreasureHuntPropsItem)
public:
    static TreasureHuntPropsItem& Add(const Node& pattern, Node& row, const TreasureHuntRewardConfig& prize);

    Task<> UpdatePropsItemView(const TreasureHuntRewardConfig& prize); // the first that applies: coins, diamonds, gift bag, item, avatar
    Task<> UpdateGiftBoxItem(const std::string& giftBoxId);
    void SetCanvasGroupAlpha(float alpha);
    Tween TriggerScale();
    Task<> ShowFlyCollectionAnimation(); // it rises and fades
};
