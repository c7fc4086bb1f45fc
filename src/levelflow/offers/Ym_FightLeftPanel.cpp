#include "levelflow/offers/Ym_FightLeftPanel.h"

#include "engine/core/Format.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Template.h"
#include "foundation/scene/YmGameObject.h"
#include "level/control/LevelActivities.h"
#include "ui/dialogs/YmGameResManager.h"

static const AssetKey packTemplate("Assets/Kitchen/KitchenFight/UI/Prefab/LeftPanel/LeftPanelRestore_{0}.prefab", "1,2,3");
constexpr float Aside = 100, SlideSeconds = 0.1f;

void Ym_FightLeftPanel::Init(Node& popupBg, std::function<void()> useItemRetry) {
    Bind(*GetNode());
    m_PopupBg = &popupBg;
    m_UseItemRetry = std::move(useItemRetry);
}

Task<> Ym_FightLeftPanel::Show(Reward::Item item) {
    if (m_Loading || (m_Pack && m_Pack->Buying())) co_return; // it waits for the store's answer
    m_Loading = true;
    YmGameObjectExtensions::RemoveChildren(*m_Content);
    co_await CheckRestorePanel(item);
    if (auto* activities = Service<LevelActivities>::Get(); activities && Alive()) co_await activities->AddSideOffer(*m_Content);
    m_Loading = false;
    if (!Alive()) co_return;
    m_ScrollPage->Init();
    m_ScrollPage->m_Indicator->SetActive(m_Content->ChildCount() > 1);
    Tween::Move(*m_PopupBg, {m_Content->ChildCount() ? Aside : 0, m_PopupBg->Position().y}, SlideSeconds, Ease::Linear);
}

Task<> Ym_FightLeftPanel::CheckRestorePanel(Reward::Item item) {
    auto* store = Service<Store>::Get();
    if (!store || Ym_FightLeftPanelRestore::FlagBuy()) co_return;
    const auto& pack = Ym_FightLeftPanelRestore::Choose(store->PaidInLastWeek(), Balances::Now().diamonds);
    Log::Warning("创建复活礼包面板: {}, index: {}", TextOf(item), pack.index);
    auto product = store->Find(pack.product);
    if (!product) Log::Error("{},商品配置不存在", pack.product);
    else if (product->purchased) Log::Warning("复活礼包已经购买: {}, index: {}", TextOf(item), pack.index);
    if (!product || product->purchased) co_return;
    Ref<Template> made = co_await YmGameResManager::LoadPrefab(*Format(packTemplate, pack.index));
    if (!made || !Alive()) co_return;
    m_Pack = made->Instantiate(m_Content)->Get<Ym_FightLeftPanelRestore>();
    m_Pack->Init(pack, *product, item, m_UseItemRetry);
}
