#include "economy/shop/pages/Shop.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/CommonRewardDialog.h"
#include "economy/shop/pages/RemoveAdsSuccessDialog.h"
#include "economy/shop/pages/ShopBaseItem.h"
#include "economy/shop/ProductFamily.h"
#include "economy/shop/ShopDataManager.h"
#include "engine/draw/Afterimage.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/sound/YmKitchenSoundsManager.h"
#include "ui/words/TextId.h"
#include "userdata/analytics/StatisticsManager.h"
#include "userdata/player/GUserData.h"

namespace {

constexpr AnimatorId ID_RETURN_HIDE = "hide";
const AssetKey largeCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopBigItem.prefab"),
    smallCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopSmallItem.prefab"),
    removeAdsCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopRemoveAdsItem.prefab"),
    skipAdsCell("Assets/Kitchen/UI_Pub/Prefab/shop/ShopSkipAdsItem.prefab");
const TextId BoughtTitle{9100029};
constexpr std::string_view SkipAdsPack = "com.pomelune.skipadspack2";
constexpr float SecondsToCollect = 5;

int Purchases() { return StatisticsManager::Instance().GetEventCount(StatisticsCountEventType::付费次数); }

struct Visits {
    bool open = false; // from the call on, while its template loads
    Listeners<> leftWithoutBuying;
};

} // namespace

Listeners<>& Shop::OnLeftWithoutBuying() { return Instances::Of<Visits>().leftWithoutBuying; }

Task<> Shop::Visit(ShopDisplayType type) {
    bool& open = Instances::Of<Visits>().open;
    if (std::exchange(open, true)) co_return;
    Ref<Shop> shop = co_await YmUIDialogManager::ShowDialog<Shop>([type](Shop& shop) {
        shop.displayType = type;
        shop.adjustToBill = type == ShopDisplayType::ALL;
    });
    co_await PopupBase::Through(shop);
    open = false;
}

void Shop::Init(Node* node) {
    m_CanPlayDefaultSound = false;
    YmUIDialog::Init(node);
}

void Shop::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShowAni = YmUIDialogOptionsAni::无动画;
}

void Shop::OnStart() {
    enterPurchaseCount = Purchases();
    YmKitchenSoundsManager::Play(Sound::OfferOpen);
    WhileOpen(ShopDataManager::Instance().Delegate.Add([this](const std::string& page, bool success, auto&&...) {
        if (success && page.empty()) UpdateView(); // an order that came late
    }));
}

// The cells of both pages, so that neither waits.
Task<> Shop::OnLoadRes(bool) {
    auto& catalogue = ShopDataManager::Instance();
    for (auto rows : {catalogue.GetAllBigSizeProductConfig(), catalogue.GetAllSmallSizeProductConfig()})
        for (const ShopDataConfig* product : rows)
            if (std::string key = ProductFamily::Of(*product).CellKey(*product); !key.empty()) m_Cells[key];
    for (const AssetKey* key : {&largeCell, &smallCell, &removeAdsCell, &skipAdsCell}) m_Cells[std::string(key->Text())];

    std::vector<std::pair<Ref<Template>*, Task<Ref<Template>>>> loads;
    for (auto& [key, cell] : m_Cells)
        if (!cell) loads.emplace_back(&cell, YmGameResManager::LoadPrefab(key));
    for (auto& [cell, load] : loads) *cell = co_await load;
}

void Shop::OnShow() {
    if (auto* bar = CurrencyBar::Instance()) bar->Show(CurrencyType::DIAMOND, false, CurrencyBar::Right);
    YmUIDialog::OnShow();
}

void Shop::OnShowed() {
    YmUIDialog::OnShowed();
    if (NeedRegenerateProducts) return UpdateView();
    for (auto& cell : products) cell->Show();
}

void Shop::OnClose(std::function<void()> completed) {
    for (auto& cell : products) cell->Dismiss();
    m_Return->SetTrigger(ID_RETURN_HIDE);
    YmUIDialog::OnClose([boughtNothing = Purchases() == enterPurchaseCount, completed = std::move(completed)] {
        if (boughtNothing) OnLeftWithoutBuying().Call(); // at once, so that what waits for the shop's end comes after its offer
        if (completed) completed();
    });
}

// ---------------------------------------------------------------- cells

void Shop::UpdateView() {
    auto& catalogue = ShopDataManager::Instance();
    bool main = displayType == ShopDisplayType::MAIN;
    NeedRegenerateProducts = false;
    Afterimage::Leave(*m_List->GetNode(), Afterimage::Way::Fades);
    Afterimage::SetActive(*m_More, main);
    m_List->SetEnabled(!main);
    for (auto& cell : std::exchange(products, {})) cell->GetNode()->Destroy();

    for (const auto& rows : {main ? catalogue.GetMainPageProducts() : catalogue.GetAllBigSizeProductConfig(),
                             main ? ShopDataManager::Rows() : catalogue.GetAllSmallSizeProductConfig()})
        for (const ShopDataConfig* product : rows) AddCell(*product);
    Layout::Now(*m_List->GetNode());
    m_List->SetNormalisedPosition({std::exchange(adjustToBill, false) ? 1 : 0, 0});
}

std::string Shop::CellKey(const ShopDataConfig& product) const {
    bool china = YmGameConfigManager::Instance().IsChannelCN();
    if (std::string own = ProductFamily::Of(product).CellKey(product); !own.empty()) return own;
    if (product.product_id_internal == ShopDataConfig::NoAdsPack)
        return std::string(china || GUserData::Instance().IsInterstitialRemoved() ? "" : removeAdsCell.Text());
    if (product.product_id_internal == SkipAdsPack && displayType == ShopDisplayType::ALL)
        return std::string(china && Purchases() < 1 ? skipAdsCell.Text() : "");
    return std::string((product.big_size ? largeCell : smallCell).Text());
}

void Shop::AddCell(const ShopDataConfig& product) {
    auto made = m_Cells.find(CellKey(product));
    if (made == m_Cells.end() || !made->second) return;
    bool large = product.big_size && product.ProductType_enum != ShopDataConfig::Type::Activity;
    Node* node = made->second->Instantiate(large ? m_Large : m_Small);
    node->SetName(std::to_string(product.id));
    ShopBaseItem* cell = products.emplace_back(node->Get<ShopBaseItem>()).Get();
    cell->ItemStatusChangeDelegate = WhileAlive(*this, [this] {
        if (State() == YmUIDialogState::OnShowed) UpdateView();
        else NeedRegenerateProducts = true;
    });
    cell->SetData(&product);
}

void Shop::OnMoreBtnClicked() {
    displayType = ShopDisplayType::ALL;
    UpdateView();
}

// ---------------------------------------------------------------- buying

Task<> Shop::Buy(const ShopDataConfig& product) {
    const auto receipt = co_await ShopDataManager::Instance().PurchaseItem(&product, {.page = std::string(ClassName)}, this);
    if (receipt) OnPayResult(product, *receipt);
}

void Shop::OnPayResult(const ShopDataConfig& product, const Receipt& receipt) {
    if (receipt.Empty()) UpdateView();
    else NeedRegenerateProducts = true;
    if (product.product_id_internal == ShopDataConfig::NoAdsPack) RemoveAdsSuccessDialog::Show();
    CommonRewardDialog::ShowReward(receipt, {.DelayAutoCollectReward = SecondsToCollect, .title = BoughtTitle()}).Forget();
}
