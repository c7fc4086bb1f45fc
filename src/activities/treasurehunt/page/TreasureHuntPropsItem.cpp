/*
 * Fills the cell of a prize and moves it. Add makes a cell from a pattern and has
 * UpdatePropsItemView choose its one picture; the page and the dialogs then use the tweens to let
 * it pop or float away.
 */
#include "activities/treasurehunt/page/TreasureHuntPropsItem.h"

#include "activities/frame/rewards/RewardCells.h"
#include "engine/layout/CanvasGroup.h"

TreasureHuntPropsItem& TreasureHuntPropsItem::Add(const Node& pattern, Node& row, const TreasureHuntRewardConfig& prize) {
    // The pattern must carry a TreasureHuntPropsItem, or the cast throws.
    auto& cell = dynamic_cast<TreasureHuntPropsItem&>(RewardCells::Add(pattern, row));
    // Not waited for, so the cell is returned while its picture may still be loading.
    cell.UpdatePropsItemView(prize).Forget();
    return cell;
}

Task<> TreasureHuntPropsItem::UpdatePropsItemView(const TreasureHuntRewardConfig& prize) {
    using enum RewardObject::Kind;
    m_ItemType = PropsItemType::Default;
    // A bag with 50 coins shows the coins, not the bag. A prize with nothing in it leaves the cell
    // unfilled.
    if (prize.IsGiftBag() && prize.coin < 1 && prize.diamond < 1) co_await UpdateGiftBoxItem(prize.box_id);
    else if (auto things = RewardObject::Of(prize.Gift(), {Coins, Diamonds, Items, Avatars}); !things.empty())
        co_await things[0].Fill(*this, 0);
}

Task<> TreasureHuntPropsItem::UpdateGiftBoxItem(const std::string& giftBoxId) {
    return UpdateGoldenTicketItem(TreasureHuntRewardConfig::BagPicture(giftBoxId), 1);
}

void TreasureHuntPropsItem::SetCanvasGroupAlpha(float alpha) { GetNode()->GetOrAdd<CanvasGroup>()->m_Alpha = alpha; }

Tween TreasureHuntPropsItem::TriggerScale() {
    Node& node = *GetNode();
    return Tween::Sequence({Tween::Scale(node, 1.2f, 0.1f), Tween::Scale(node, 0.9f, 0.15f), Tween::Scale(node, 1.f, 0.1f)});
}

Task<> TreasureHuntPropsItem::ShowFlyCollectionAnimation() {
    const glm::vec2 above = glm::vec2(GetNode()->WorldPosition()) + glm::vec2(0, 0.8f);
    // The fade is skipped if the rise didn't finish.
    if (co_await Tween::MoveWorld(*GetNode(), above, 0.4f, Ease::InQuad)) co_await Tween::Alpha(*GetNode(), 0, 0.4f);
}
