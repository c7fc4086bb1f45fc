// The cells of the products that belong to no event.
#include "economy/calendar/PopupDataConfig.h"
#include "economy/icons/DiscountLabel.h"
#include "economy/shop/CurrencyCodeUpdater.h"
#include "economy/shop/pages/Shop.h"
#include "economy/shop/pages/ShopBaseItem.h"
#include "platform/clock/YmTimeSystem.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

namespace {

constexpr std::string_view productIcon = "Assets/Kitchen/UI_Pub/Sprites/shop/icons/{0}.png"; // not every product has one
const AssetKey orangeButton("Assets/Kitchen/UI_Pub/kit/button-orange.png");

class ShopItem : public ShopBaseItem {
protected:
    Reward m_Goods;

    void UpdateComponents() override {
        m_Goods = config->Goods().value_or(Reward());
        m_Diamonds->SetText(std::to_string(m_Goods.diamonds));
        CurrencyCodeUpdater::Show(*m_Price, [product = config] { return product->GetPriceString(); });
        m_Badge->SetActive(config->badge_id);
        m_BadgeText->OnSetLanCfgId(config->badge_id);
        m_Flag->SetActive(config->IsDiscountProduct());
        m_Discount->SetDiscount(config->discount);
        UpdateProductIcon();
    }

private:
    Child<Image> m_Icon{this, "Bg/icon"};
    Child<Text> m_Diamonds{this, "Bg/diamond_content/num"}, m_Price{this, "Bg/btn_buy/price/num"};
    Child<Node> m_Badge{this, "Bg/badge"}, m_Flag{this, "Bg/discount"};
    Child<YmUILangText> m_BadgeText{this, "Bg/badge/Text"};
    Child<DiscountLabel> m_Discount{this, "Bg/discount/txt"};
    Tap m_OnBuy{this, "Bg/btn_buy", &ShopItem::OnBuyBtnClicked};

    void UpdateProductIcon() {
        if (std::string key = *Format(productIcon, config->id); Assets::Exists(key)) YmGameResManager::SetSprite(*m_Icon, key);
    }
};

class ShopSmallItem final : public ShopItem {
    COMPONENT(ShopSmallItem)

    Child<Node> m_DiamondRow{this, "Bg/diamond_content"}, m_CoinRow{this, "Bg/coin_content"}, m_Golden{this, "Bg/golden"};
    Child<Text> m_Coins{this, "Bg/coin_content/num"};
    Child<Node> m_Thew{this, "Bg/thew"};
    Child<Text> m_Minutes{this, "Bg/thew/num"};

    void UpdateComponents() override {
        ShopItem::UpdateComponents();
        m_DiamondRow->SetActive(m_Goods.diamonds > 0);
        m_CoinRow->SetActive(m_Goods.coins > 0);
        m_Golden->SetActive(m_Goods.coins > 0);
        m_Coins->SetText(std::to_string(m_Goods.coins));
        m_Thew->SetActive(config->GetThewTotalMinutes() > 0);
        m_Minutes->SetText(std::to_string(config->GetThewTotalMinutes()));
    }
};

class ShopBigItem final : public ShopItem {
    COMPONENT(ShopBigItem)

    Child<YmUILangText> m_Name{this, "Bg/title/name_text"};
    Child<Node> m_Best{this, "Bg/best"}, m_Props{this, "Bg/props"}, m_Prop{this, "Bg/prop"}, m_Limited{this, "Bg/timeLimited"};
    Child<Text> m_Time{this, "Bg/timeLimited/time_text"}, m_Before{this, "Bg/btn_buy/price/before"};
    Child<Image> m_Button{this, "Bg/btn_buy"}, m_Strike{this, "Bg/btn_buy/price/before/line"};

    void UpdateComponents() override {
        ShopItem::UpdateComponents();
        m_Name->OnSetLanCfgId(config->name_id);
        m_Best->SetActive(GetNode()->SiblingIndex() % 2); // neighbours differ in colour
        if (!m_Best->ActiveSelf()) GiveWay();
        m_Before->GetNode()->SetActive(config->IsDiscountProduct());
        CurrencyCodeUpdater::Show(*m_Before, [product = config] { return product->GetOrignalPriceString(); });
        for (auto [item, count] : m_Goods.items) {
            Node* cell = Copy(*m_Prop, m_Props);
            cell->SetActive(true);
            cell->Get<PropsItem>()->UpdateItem(int(item), count).Forget();
        }
        m_Limited->SetActive(config->IsCountDownProduct());
        if (config->IsCountDownProduct()) CountDown(config->RefPopupDataConfig()->GetLeftCountDownTime());
    }

    // The golden one beside it has the green button.
    void GiveWay() {
        const Colour dark = *Colour::Parse("dark-orange");
        YmGameResManager::SetSprite(*m_Button, orangeButton);
        for (Text* words : m_Button->GetNode()->FindAllIn<Text>(Search::All))
            if (words != m_Before.Get()) words->m_Style.outline = dark;
        m_Before->m_Colour = m_Strike->m_Colour = dark;
    }

    void CountDown(std::int64_t seconds) {
        auto over = [] {
            if (Shop* shop = YmUIDialogManager::GetDialog<Shop>()) shop->UpdateView();
        };
        auto step = [this](std::int64_t left) { m_Time->SetText(YmTimeSystem::TimeSpanFormat(left)); };
        step(seconds);
        YmTimeSystem::Instance().OpenCountdown(seconds, over, step, this);
    }
};

class ShopRemoveAdsItem : public ShopBaseItem {
    COMPONENT(ShopRemoveAdsItem)

    Child<Text> m_Price{this, "Bg/btn_buy/price/num"};
    Tap m_OnBuy{this, "Bg/btn_buy", &ShopRemoveAdsItem::OnBuyBtnClicked};

protected:
    void UpdateComponents() override {
        CurrencyCodeUpdater::Show(*m_Price, [product = config] { return product->GetPriceString(); });
    }
};

class ShopSkipAdsItem final : public ShopRemoveAdsItem {
    COMPONENT(ShopSkipAdsItem)

    Child<YmUILangText> m_Count{this, "Bg/words"};

    void UpdateComponents() override {
        ShopRemoveAdsItem::UpdateComponents();
        m_Count->OnSetText(config->PropsDictionary.Count(Reward::Item::免看广告));
    }
};

} // namespace
