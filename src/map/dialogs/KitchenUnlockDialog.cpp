/*
 * Presents a kitchen, or a closed-place notice when no config is given, and hands out its gifts on
 * closing. Show passes the config in; UpdateView fills texts and buttons and lays the gifts out,
 * whether or not the keys suffice. The enter button doubles as state: when it is active, OnClose
 * books the gifts, and ShowCollecting then plays what is already booked before the dialog really
 * closes.
 */
#include "map/dialogs/KitchenUnlockDialog.h"

#include "economy/bar/CurrencyBar.h"
#include "economy/booking/Booking.h"
#include "economy/calendar/PopupBase.h"
#include "economy/rewards/RewardReport.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/ScreenLessons.h"
#include "ui/words/TextId.h"
#include "userdata/map/GUserMapData.h"
#include "userdata/map/MapDataManager.h"

namespace {
const TextId ClosedTitle{9120021};
constexpr int NewCoinLesson = 930; // world 2 has a coin of its own
} // namespace

Task<> KitchenUnlockDialog::Show(const MapKitchenConfig* kitchenConfig) {
    auto bind = [&](KitchenUnlockDialog& dialog) { dialog._kitchenConfig = kitchenConfig; };
    co_await PopupBase::Through(co_await YmUIDialogManager::ShowDialog<KitchenUnlockDialog>(bind));
}

Task<> KitchenUnlockDialog::OnLoadRes(bool resume) {
    if (resume) co_return;
    std::string key = "Assets/Kitchen/GameMap/base/Texture/locked.png";
    if (_kitchenConfig)
        key = fmt::format("Assets/Kitchen/GameMap/world_{}/Texture/kitchen_lock/bg_{}.png", _kitchenConfig->world, _kitchenConfig->kitchen);
    Ref<Picture> picture = co_await YmGameResManager::LoadAssetAsync<Picture>(key);
    if (_kitchenPic) _kitchenPic->SetPicture(picture.Get());
}

void KitchenUnlockDialog::UpdateView() {
    const MapKitchenConfig* kitchen = _kitchenConfig;
    _newKitchenNode->SetActive(kitchen);
    _awardText->SetActive(kitchen);
    _awardContent->SetActive(kitchen);
    _decscriptionText->SetActive(!kitchen);
    _btnOk->SetActive(!kitchen);
    if (!kitchen) return _titleText->OnSetLanCfgId(ClosedTitle);

    _titleText->OnSetLanCfgId(YmGameConfigManager::Instance().IsChannelCN() ? kitchen->cn_name : kitchen->name);
    // A missing world leaves the button as it was. Otherwise, with 3 of 5 keys the collect button
    // shows instead of enter; with 5 of 5 it is the other way round.
    if (const MapWorld* world = MapDataManager::Instance().GetWorld(kitchen->world))
        _btnEnter->SetActive(ShowKeys(world->GetCurrentKeyCount(), world->GetTotalKeyCountBeforeKitchen(kitchen->kitchen)));
    LayoutAward();
}

void KitchenUnlockDialog::LayoutAward() {
    const MapKitchenConfig& kitchen = *_kitchenConfig;
    if (kitchen.diamond > 0) AddCell().UpdateCurrencyItem(CurrencyType::DIAMOND, kitchen.diamond).Forget();
    if (kitchen.coin > 0) {
        PropsItem& cell = AddCell();
        cell.UpdateCurrencyItem(CurrencyType::COIN, kitchen.coin).Forget();
        cell.UpdateCoinIcon(kitchen.world);
        m_CoinCell = cell.GetNode();
    }
    // Two passes over the same items: the first skips unlimited lives, the second takes nothing
    // else.
    for (bool lives : {false, true}) // unlimited lives come last
        for (auto [item, count] : kitchen.PropsDictionary)
            if ((item == Reward::UnlimitedLives) == lives) AddCell().UpdateItem(int(item), count).Forget();
}

PropsItem& KitchenUnlockDialog::AddCell() {
    Node* cell = Copy(*_prefabItem, _awardContent);
    cell->SetActive(true);
    // The list grows with each cell, and ShowCollecting later sends off exactly these.
    return *_awardItems.emplace_back(cell->GetOrAdd<PropsItem>());
}

void KitchenUnlockDialog::OnShowed() {
    KeysDialog::OnShowed();
    CheckWorld2CoinGuide();
}

void KitchenUnlockDialog::CheckWorld2CoinGuide() {
    // Asks m_CoinCell first: it is set only with a config and coins, so the config can be read
    // after it.
    if (m_CoinCell && _btnEnter->ActiveSelf() && _kitchenConfig->world == 2 && _kitchenConfig->kitchen == 1)
        ScreenLessons::Teach(NewCoinLesson, {m_CoinCell}).Forget();
}

// ---------------------------------------------------------------- the gifts

void KitchenUnlockDialog::OnClose(std::function<void()> completed) {
    if (!Alive()) return;
    // A second tap during the flights must not start another closing.
    OnSetButtonsEnable(false);
    if (auto receipt = _btnEnter->ActiveSelf() ? BookAward() : std::nullopt) ShowCollecting(*receipt, std::move(completed)).Forget();
    else KeysDialog::OnClose(std::move(completed));
}

std::optional<Receipt> KitchenUnlockDialog::BookAward() const {
    const MapKitchenConfig& kitchen = *_kitchenConfig;
    auto& save = GUserMapData::Instance();
    // Gifts taken before give no receipt, and the dialog then closes at once.
    if (save.IsAwardObtained(kitchen.world, kitchen.kitchen, 0)) return {};
    Reward gifts{.diamonds = kitchen.diamond, .coins = kitchen.coin, .items = kitchen.PropsDictionary, .world = kitchen.world};
    // The mark is handed in with the gifts, so that the booking and not this method decides when
    // it is set.
    auto receipt = Booking::Give("new kitchen", gifts, [&] { save.SetAwardObtained(true, kitchen.world, kitchen.kitchen, 0); });
    if (receipt) ReportReward(Enum_ZraProConfig_ResSourceGet::解锁餐厅, gifts);
    return receipt;
}

Task<> KitchenUnlockDialog::ShowCollecting(Receipt receipt, std::function<void()> completed) {
    WhileOpen(BarHolds::Freeze(receipt));
    if (Ref<CurrencyBar> bar = CurrencyBar::Instance()) {
        bar->Show(CurrencyType::ALL);
        bar->pacIcon->SetActive(!receipt.given.items.empty());
        WhileOpen(Subscription([bar] { bar->pacIcon->SetActive(false); }));
    }
    std::vector<Task<>> flights;
    // The tasks are gathered before the first wait, so no flight has to be asked for after another
    // has landed.
    for (auto& cell : _awardItems) flights.push_back(cell->ShowCollectAnimation());
    for (Task<>& flight : flights) co_await flight;
    // Calls the base: this class's own OnClose would turn to the gifts again.
    KeysDialog::OnClose(std::move(completed));
}
