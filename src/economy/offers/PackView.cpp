#include "economy/offers/PackView.h"

#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/layout/LayoutGroup.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmGameObject.h"
#include "ui/looks/YmUIGray.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"
#include "userdata/profile/AvatarDataManager.h"

namespace {

using enum RewardObject::Kind;
const TextId Hours{9302010}, Minutes{9302015};

std::vector<RewardObject> ThingsOf(const Reward& goods) { return RewardObject::Of(goods, {Diamonds, Coins, Items, Avatars}); }
int LivesMinutes(const Reward& goods) { return goods.items.Count(Reward::UnlimitedLives); }

bool IsOwnedAvatar(const RewardObject& thing) {
    return thing.mKind == Avatars && AvatarDataManager::Instance().IsAvatarUnlocked(thing.mRewardID);
}

std::string Duration(int minutes) {
    return minutes < 60 ? std::to_string(minutes) + Minutes() : YmLanguageManager::Instance().Decimal(minutes / 60.0) + Hours();
}

} // namespace

std::vector<RewardObject> PackView::CellsOf(const Reward& goods) {
    std::vector<RewardObject> things = ThingsOf(goods);
    if (things.size() == 1) return {};
    std::erase_if(things, [&](const RewardObject& thing) {
        return goods.diamonds > 0 ? thing.mKind == Diamonds : thing.mKind == Items && !thing.IsItem();
    });
    return things;
}

void PackView::SetData(const ShopDataConfig& product) {
    if (!std::exchange(m_Product, product.id)) Bind(*GetNode());
    Reward goods = product.Goods().value_or(Reward());
    bool bought = product.IsPurchased();
    std::vector<RewardObject> cells = CellsOf(goods);
    if (!bought) std::ranges::replace_if(cells, IsOwnedAvatar, RewardObject{Diamonds, 0, Receipt::DiamondsForOwnedAvatar});
    ShowMainAmount(goods);
    ShowCells(cells);
    if (m_Plain) m_Plain->SetActive(goods.Empty());

    // By its row, which the store's prices reach: the product may be a copy.
    CurrencyCodeUpdater::Show(*priceText, [id = product.id] { return ShopDataManager::Instance().GetProductByID(id)->GetPriceString(); });
    discountText->SetDiscount(product.discount);
    discountNode->SetActive(product.IsDiscountProduct() && !bought);
    m_Bought->SetActive(bought);
    m_BuyButton->SetEnable(!bought);
    if (!bought) return;
    for (Image* image : GetNode()->FindAllIn<Image>(Search::All))
        if (image->GetNode() != m_Bought.Get()) YmUIGray::SetGray(image->GetNode());
    for (Text* text : GetNode()->FindAllIn<Text>(Search::All)) YmUIGray::SetTextGray(*text);
}

void PackView::ShowMainAmount(const Reward& goods) {
    bool diamonds = goods.diamonds > 0, lives = !diamonds && LivesMinutes(goods) > 0;
    diamondNode->SetActive(diamonds);
    diamondCountText->SetText(std::to_string(goods.diamonds));
    thewNode->SetActive(lives);
    thewCountText->SetText(Duration(LivesMinutes(goods)));

    std::vector<RewardObject> things = ThingsOf(goods);
    bool only = !diamonds && !lives && things.size() == 1;
    m_OnlyThing->GetNode()->SetActive(only);
    if (only) things[0].Fill(*m_OnlyThing, 0).Forget();
}

// In one line or two, whichever leaves them larger.
void PackView::ShowCells(const std::vector<RewardObject>& cells) {
    YmGameObjectExtensions::RemoveChildren(*rewardContent);
    if (cells.empty()) return;
    for (const RewardObject& thing : cells) {
        Node* cell = Copy(*rewardTemplete, rewardContent);
        cell->SetName(fmt::format("cell{}", rewardContent->ChildCount()));
        cell->SetActive(true);
        thing.Fill(*cell->Get<PropsItem>(), 0).Forget();
    }
    auto& layout = *rewardContent->Get<LayoutGroup>();
    glm::vec2 room = rewardContent->Parent()->Size() + layout.m_Spacing, step = rewardTemplete->Size() + layout.m_Spacing;
    auto perLine = [&](int lines) { return (int(cells.size()) + lines - 1) / lines; };
    auto scale = [&](int lines) { return std::min({1.f, room.x / (step.x * float(perLine(lines))), room.y / (step.y * float(lines))}); };
    int lines = scale(2) > scale(1) ? 2 : 1;
    layout.m_PerLine = perLine(lines);
    rewardContent->SetScale(scale(lines));
}

void PackView::OnBuyBtnClicked() {
    YmKitchenSoundsManager::Play(Sound::Buy);
    if (m_OnBuy) m_OnBuy(m_Product);
}
