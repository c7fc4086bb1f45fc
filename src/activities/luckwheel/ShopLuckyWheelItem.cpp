#include "activities/luckwheel/LuckWheelDialog.h"
#include "economy/shop/pages/ShopBaseItem.h"
#include "ui/words/TextId.h"
#include "ui/words/YmUILangText.h"

namespace {

const TextId Free{9100072}, Spin{9100106};

// The wheel's cell in the shop.
class ShopLuckyWheelItem final : public ShopBaseItem {
    COMPONENT(ShopLuckyWheelItem)

    Child<YmUILangText> m_Words{this, "Bg/btn_spin/Text"};
    Child<Node> m_Dot{this, "Bg/btn_spin/reddot"};
    Tap m_OnSpin{this, "Bg/btn_spin", &ShopLuckyWheelItem::OnSpinBtnClicked};

    void InAnimationComplete() override { UpdateComponents(); }
    void UpdateComponents() override {
        const bool free = LuckWheelDataManager::Instance().IsFreeChanceAvailable();
        m_Words->OnSetLanCfgId(free ? Free : Spin);
        m_Dot->SetActive(free);
    }
    Task<> OnSpinBtnClicked() {
        co_await LuckWheelDialog::Show();
        if (auto changed = ItemStatusChangeDelegate; changed && Alive()) changed();
    }
};

} // namespace
