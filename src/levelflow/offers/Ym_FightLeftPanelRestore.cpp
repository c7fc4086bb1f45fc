#include "levelflow/offers/Ym_FightLeftPanelRestore.h"

#include "economy/icons/DiscountLabel.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "level/control/Ym_FightManager.h"
#include "level/control/Ym_FightMono.h"
#include "level/display/GoalIcons.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/words/TextId.h"
#include "ui/words/YmLanguageManager.h"

namespace {
constexpr Ym_FightLeftPanelRestore::Pack Small{1, 1200081, "Ym_FightLeftPanelRestore1"}, Middle{2, 1200082, "Ym_FightLeftPanelRestore3"},
    Large{3, 1200083, "Ym_FightLeftPanelRestore2"};
constexpr int CentsForLarge = 499, DiamondsForMiddle = 80;
const TextId Minutes{9602058};

struct ThisLevel {
    bool bought = false;
};
} // namespace

const Ym_FightLeftPanelRestore::Pack& Ym_FightLeftPanelRestore::Choose(int paidCents, int diamonds) {
    return paidCents >= CentsForLarge ? Large : paidCents > 0 || diamonds >= DiamondsForMiddle ? Middle : Small;
}

bool& Ym_FightLeftPanelRestore::FlagBuy() { return Instances::Of<ThisLevel>().bought; }

void Ym_FightLeftPanelRestore::Init(const Pack& pack, const Store::Product& product, Reward::Item item,
                                    std::function<void()> useItemRetry) {
    Bind(*GetNode());
    m_Order = {.id = pack.product, .page = pack.page, .extra = {.items = {{item, 1}}}};
    m_UseItemRetry = std::move(useItemRetry);
    YmGameResManager::SetSprite(*m_Icon, GetGoalIconAddress(std::to_string(int(item))));
    const Reward& goods = product.goods;
    m_Amount->SetText(goods.diamonds > 0 ? std::to_string(goods.diamonds) : Minutes(goods.items.Count(Reward::UnlimitedLives)));
    m_TextPrice->SetText(product.priceText);
    m_discount->OnSetText(DiscountLabel::NumberFor(product.discount));
}

Task<> Ym_FightLeftPanelRestore::OnBtn_btn_act() {
    auto* store = Service<Store>::Get();
    if (!store || FlagBuy() || std::exchange(m_Buying, true)) co_return;
    const auto receipt = co_await store->Buy(m_Order, this);
    m_Buying = false;
    if (!receipt) co_return;
    FlagBuy() = true;
    co_await CommonRewardDialog::ShowReward(*receipt, {.keepsPrevious = true});
    if (Ym_FightMono* scene = Ym_FightManager::Instance().FightMono()) scene->m_ItemList->OnUpdateUI();
    m_UseItemRetry();
}
