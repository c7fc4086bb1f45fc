#include "economy/shop/pages/ShopBaseItem.h"

#include "economy/shop/pages/Shop.h"
#include "engine/core/Random.h"
#include "ui/sound/YmKitchenSoundsManager.h"

static constexpr float LongestDelay = 0.3f;

void ShopBaseItem::SetData(const ShopDataConfig* product) {
    if (!config) Bind(*GetNode());
    if (!product) return;
    config = product;
    UpdateComponents();
    Show();
}

void ShopBaseItem::Show() {
    m_Coming.Stop();
    if (GetNode()->ActiveInTree()) m_Coming = StartRoutine(ComeIn());
}

Task<> ShopBaseItem::ComeIn() {
    co_await Milliseconds(int(Random::Shared().Range(0.f, LongestDelay) * 1000));
    m_Animator->SetBool(ID_ANI_SHOW, true);
    if (co_await m_Animator->End("shop_item_in")) InAnimationComplete();
}

void ShopBaseItem::OnBuyBtnClicked() {
    YmKitchenSoundsManager::Play(Sound::Buy);
    if (Shop* shop = YmUIDialogManager::GetDialog<Shop>()) shop->Buy(*config).Forget();
}
