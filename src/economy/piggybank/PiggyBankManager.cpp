#include "economy/piggybank/PiggyBankManager.h"

#include "economy/calendar/PopupEntry.h"
#include "economy/calendar/PopupManager.h"
#include "economy/piggybank/PiggyBankDialog.h"
#include "economy/shop/ShopDataManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/AllOrNothing.h"
#include "userdata/saves/SavedStamp.h"

namespace {

constexpr std::string_view KEY_STORED_DIAMOND_COUNT = "KEY_STORED_DIAMOND_COUNT", KEY_PURCHASEABLE_DISPLAYED = "KEY_PURCHASEABLE_DISPLAYED",
                           KEY_MAX_CAPACITY_DISPLAYED = "KEY_MAX_CAPACITY_DISPLAYED";
const SavedStamp FirstDiamond("KEY_STORED_DIAMOND_TIMESTAMP");
constexpr std::int64_t Keeps = 4 * YmTimeSystem::SecondsPerDay;

void Empty() {
    MainSave().WriteInt(KEY_STORED_DIAMOND_COUNT, 0);
    FirstDiamond.Clear();
}

} // namespace

ShopDataConfig* PiggyBankManager::GetCurrentAvailableShopData() {
    auto products = ShopDataManager::Instance().GetProductsByType(ShopDataConfig::Type::PiggyBank);
    return products.empty() ? nullptr : products[0];
}

std::string PiggyBankManager::GetCurrentPriceString() {
    ShopDataConfig* product = GetCurrentAvailableShopData();
    return product ? product->GetPriceString() : "";
}

PopupDataConfig* PiggyBankManager::Row() {
    ShopDataConfig* product = GetCurrentAvailableShopData();
    return product ? product->RefPopupDataConfig() : nullptr;
}

bool PiggyBankManager::TakesPart() const {
    return ConllectDiamondAvailable() && PopupManager::Instance().GetActivePopupByPN("acivity_piggy", true);
}
bool PiggyBankManager::ConllectDiamondAvailable() const { return !PiggyBankTips::NeedShowTips(); }

// Four days after its first diamond, but a round that runs by then ends first, as its page has promised.
bool PiggyBankManager::IsOver() {
    const std::int64_t over = FirstDiamond.Age() - Keeps;
    if (over <= 0 || !YmTimeSystem::IsSettled()) return false;
    PopupDataConfig* row = Row();
    return !row || !row->IsAvailable() || YmTimeSystem::GetTimeStamp() - row->GetCountDownStartTime() < over;
}

int PiggyBankManager::GetCurrentStorageDiamond() const { return IsOver() ? 0 : MainSave().ReadInt(KEY_STORED_DIAMOND_COUNT); }

void PiggyBankManager::IncreaseDiamond(int count) {
    if (count < 0) return;
    FirstDiamond.Mend();
    int stored = GetCurrentStorageDiamond();
    if (!stored) FirstDiamond.Set();
    MainSave().WriteInt(KEY_STORED_DIAMOND_COUNT, int(std::clamp<std::int64_t>(std::int64_t(stored) + count, 0, Capacity())));
}

void PiggyBankManager::SetPiggyBankFinished() {
    AllOrNothing::Write([this] {
        if (PopupDataConfig* row = Row()) row->SetActivityFinished();
        Empty();
        SetPurchaseableDisplayed(false);
        SetMaxCapacityDisplayed(false);
    });
}

void PiggyBankManager::UpdateView() {
    if (auto* dialog = YmUIDialogManager::GetDialog<PiggyBankDialog>()) dialog->UpdateView();
    if (PopupDataConfig* row = Row()) row->Entry().RefreshIcon();
}

bool PiggyBankManager::IsPurchaseableDisplayed() const { return MainSave().ReadBool(KEY_PURCHASEABLE_DISPLAYED); }
bool PiggyBankManager::IsMaxCapacityDisplayed() const { return MainSave().ReadBool(KEY_MAX_CAPACITY_DISPLAYED); }
void PiggyBankManager::SetPurchaseableDisplayed(bool displayed) { MainSave().WriteBool(KEY_PURCHASEABLE_DISPLAYED, displayed); }
void PiggyBankManager::SetMaxCapacityDisplayed(bool displayed) { MainSave().WriteBool(KEY_MAX_CAPACITY_DISPLAYED, displayed); }
