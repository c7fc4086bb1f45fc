/*
 * Offers to pay an upgrade partly in diamonds. Show hands over the world, the coins needed and a
 * callback; a tap on the pay button passes the agreed price to that callback, which does the
 * booking.
 */
#include "map/upgrade/YmDialog_popup_upgradeExchange.h"

#include "economy/services/Store.h"
#include "map/upgrade/UpgradeLook.h"
#include "ui/dialogs/YmUIDialogManager.h"

Task<> YmDialog_popup_upgradeExchange::Show(int worldId, int needCoin, Agreed upgradeCompleteCallback) {
    co_await YmUIDialogManager::ShowDialog<YmDialog_popup_upgradeExchange>([&](auto& dialog) {
        dialog.m_WorldId = worldId;
        dialog.m_NeedCoin = needCoin;
        dialog.m_UpgradeCompleteCallback = upgradeCompleteCallback;
    });
}

void YmDialog_popup_upgradeExchange::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}

void YmDialog_popup_upgradeExchange::OnShow() {
    YmUIDialog::OnShow();
    UpgradeLook::ShowBalances();
    UpgradeLook::ShowCoin(*m_CoinIcon, m_WorldId);
    Price price = PriceNow();
    m_CurrentCoin->SetText(std::to_string(price.coins));
    m_NeedDiamond->SetText(std::to_string(price.diamonds));
}

Price YmDialog_popup_upgradeExchange::PriceNow() const {
    int coins = std::min(Balances::Now(m_WorldId).coins, m_NeedCoin);
    // Rounds up: 100 needed with 55 at hand leaves 45, and (45 + 19) / 20 gives 3 diamonds. With
    // enough coins it gives 0.
    return {.diamonds = (m_NeedCoin - coins + CoinsPerDiamond - 1) / CoinsPerDiamond, .coins = coins, .world = m_WorldId};
}

void YmDialog_popup_upgradeExchange::OnBtn_btn_cost() {
    Price price = PriceNow();
    if (!Booking::CanPay(price)) return Store::OfferDiamonds();
    // The callback is emptied before it is called, so a second tap can't book twice.
    if (auto agreed = std::exchange(m_UpgradeCompleteCallback, nullptr)) agreed(price);
    OnClose();
}
