#include "activities/chefspass/GoldenTicketManager.h"
#include "activities/chefspass/pages/GoldenTicketPackPopup.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/pages/ShopBaseItem.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/YmUILangText.h"

namespace {

// The golden track's cell in the shop. It leads to the pack, which tells more.
class ShopGoldenTicketItem final : public ShopBaseItem {
    COMPONENT(ShopGoldenTicketItem)

    Child<YmUILangText> _productNameText{this, "Bg/title/name_text"};
    Child<Text> m_Price{this, "Bg/btn_price/price/num"};
    Child<EventTimer> m_Timer{this, "Bg/timeLimited"};
    Tap m_OnBuy{this, "Bg/btn_price", &ShopGoldenTicketItem::Offer};

    void UpdateComponents() override {
        _productNameText->OnSetLanCfgId(config->name_id);
        CurrencyCodeUpdater::Show(*m_Price, [product = config] { return product->GetPriceString(); });
        m_Timer->Run(*GoldenTicketManager::Row(), WhileAlive(*this, [this] { Leave(); }));
    }
    Task<> Offer() {
        YmKitchenSoundsManager::Play(Sound::Buy);
        co_await GoldenTicketPackPopup::ShowMainPack("商店页");
        if (Alive() && config->IsPurchased()) Leave();
    }
    void Leave() {
        if (auto changed = ItemStatusChangeDelegate) changed();
    }
};

} // namespace
