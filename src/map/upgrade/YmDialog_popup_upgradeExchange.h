#pragma once
#include "economy/booking/Reward.h"
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "ui/dialogs/YmUIDialog.h"

// Too few coins for an upgrade: diamonds make up the rest.
class YmDialog_popup_upgradeExchange final : public YmUIDialog {
    DIALOG(YmDialog_popup_upgradeExchange, "Assets/Kitchen/KitchenFight/UI/Prefab/popup_upgrade_exchange.prefab")
public:
    static constexpr int CoinsPerDiamond = 20;
    using Agreed = std::function<void(const Price&)>; // books the price, with what it buys

    static Task<> Show(int worldId, int needCoin, Agreed upgradeCompleteCallback);

    void OnConfig() override;
    void OnShow() override;

private:
    int m_WorldId = 0, m_NeedCoin = 0;
    Agreed m_UpgradeCompleteCallback;

    Child<Image> m_CoinIcon{this, "Bg/content/icon"};
    Child<Text> m_CurrentCoin{this, "Bg/content/text1_1"}, m_NeedDiamond{this, "Bg/content/text1_3"};
    Tap m_OnClose{this, "Bg/btn_close", &YmDialog_popup_upgradeExchange::OnCloseBtnClicked};
    Tap m_OnPay{this, "Bg/btn_cost", &YmDialog_popup_upgradeExchange::OnBtn_btn_cost};

    Price PriceNow() const; // the shop may have added coins meanwhile
    void OnBtn_btn_cost();
};
