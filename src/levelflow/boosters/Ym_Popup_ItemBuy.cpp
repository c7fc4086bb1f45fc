#include "levelflow/boosters/Ym_Popup_ItemBuy.h"

#include "config/game/CD0_GConfig.h"
#include "economy/bar/CurrencyBar.h"
#include "economy/services/Store.h"
#include "level/display/GoalIcons.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/Boosters.h"

namespace {
using Item = Ym_Popup_ItemBuy::Item;
constexpr Ym_Popup_ItemBuy::Goods sold[] = {
    {Item::超级炊具, 9110001, 9110012}, {Item::双倍收入, 9110002, 9110013}, {Item::立即烹饪, 9110003, 9110014},
    {Item::自动上菜, 9110007, 9110018}, {Item::小蛋糕, 9110006, 9110017},   {Item::魔法棒, 9110008, 9110019},
    {Item::糖果, 9110009, 9110020},
};
constexpr int PriceWithoutRow = 10;

struct BoughtFor : LevelId {};
} // namespace

std::span<const Ym_Popup_ItemBuy::Goods> Ym_Popup_ItemBuy::Sold() { return sold; }

std::string Ym_Popup_ItemBuy::Goods::Icon(int count) const {
    return GetGoalIconAddress(std::to_string(int(item)) + (count == 1 ? "" : "_icon3"));
}

int Ym_Popup_ItemBuy::Goods::Price(int count) const {
    const CD0_GConfig* row = CD0_GConfig_Helper::Instance().GetCD0_GConfigItemPrice(item);
    return row ? std::max(1, count == 1 ? row->p2_vint : row->p3_vint) : PriceWithoutRow * count;
}

void Ym_Popup_ItemBuy::Set_ZRA_Param(const LevelId& level) { Instances::Of<BoughtFor>() = {level}; }

Task<> Ym_Popup_ItemBuy::Show(Item item, Bought buyComplete) {
    auto row = std::ranges::find(sold, item, &Goods::item);
    auto popup = co_await YmUIDialogManager::ShowDialog<Ym_Popup_ItemBuy>([&](Ym_Popup_ItemBuy& popup) {
        popup.OptionsCloseAni = YmUIDialogOptionsAni::默认动画;
        popup.m_Goods = row == std::end(sold) ? Goods{.item = item} : *row;
        popup.m_BuyComplete = buyComplete;
    });
    co_await Until([&] { return !popup; });
}

Task<> Ym_Popup_ItemBuy::OnLoadRes(bool resume) {
    if (resume) co_return;
    m_ItemIcon1->m_Picture = co_await YmGameResManager::LoadAssetAsync<Picture>(m_Goods.Icon(1));
    m_ItemIcon2->m_Picture = co_await YmGameResManager::LoadAssetAsync<Picture>(m_Goods.Icon(3));
}

void Ym_Popup_ItemBuy::OnShow() {
    YmUIDialog::OnShow();
    m_Title->OnSetLanCfgId(m_Goods.title);
    m_content_text->OnSetLanCfgId(m_Goods.text);
    m_TextPrice1->SetText(std::to_string(m_Goods.Price(1)));
    m_TextPrice3->SetText(std::to_string(m_Goods.Price(3)));
    m_TextPrice3p->SetText(std::to_string(3 * m_Goods.Price(1)));
    if (auto* bar = CurrencyBar::Instance()) {
        bar->EnableUpdateUI();
        bar->Show(CurrencyType::DIAMOND, true, CurrencyBar::Right);
    }
}

void Ym_Popup_ItemBuy::OnBuyItem(int count, const Image& icon) {
    if (m_Bought || Closing()) return;
    int price = m_Goods.Price(count);
    if (!Booking::Buy("booster", {.diamonds = price}, {.items = {{m_Goods.item, count}}})) return Store::OfferDiamonds();
    m_Bought = true;
    YmKitchenSoundsManager::Play(Sound::SpendDiamonds);
    ZRA_SendEvent_BuyItem(count, price);
    if (m_BuyComplete) m_BuyComplete(icon.GetNode()->WorldPosition(), count);
    OnClose();
}

void Ym_Popup_ItemBuy::ZRA_SendEvent_BuyItem(int count, int diamonds) const {
    auto record = [level = Instances::Of<BoughtFor>()](const char* source) {
        return ZRAParam()
            .Model(1)
            .WorldID(level.world)
            .KitchenID(level.kitchen)
            .Level(level.level)
            .Star(level.star)
            .AddParam("res_source", source);
    };
    auto& analytics = ZRAPro_SGameEvent::Instance();
    analytics.SendEvent_ResourceUse(record("use_props").AddParam("res_type", "gem").AddParam("gem", std::to_string(diamonds)));
    if (const Booster* booster = Booster::Find(m_Goods.item))
        analytics.SendEvent_ResourceGet(record("get_gem").AddParam(booster->name, count).AddParam("res_type", booster->name));
}
