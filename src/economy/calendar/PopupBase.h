#pragma once
#include "economy/calendar/PopupDataConfig.h"
#include "economy/services/Store.h"
#include "ui/dialogs/YmUIDialogManager.h"

// The popup of a row: it counts its display, hides the bar, closes by "Bg/btn_close", sells, and leads to the next level.
class PopupBase : public YmUIDialog {
public:
    PopupDataConfig* Config = nullptr;
    std::optional<Store::Product> RefShopDataConfig; // what the row names
    bool IsAutoPopupAction = true;                   // it opened by itself
    bool invokeDismissDelegate = true;               // false for one that its event opens on the side: the row's interval doesn't begin

    // Opens a popup on the template that the row's entry names. Ends when the player is through.
    template <class T>
    static Task<> Show(PopupDataConfig& row, bool automatic, std::function<void(T&)> configure = {}) {
        auto bind = [&](T& popup) {
            popup.IsAutoPopupAction = automatic;
            if (configure) configure(popup);
            popup.SetConfig(row);
        };
        co_await Through(co_await YmUIDialogManager::ShowDialog<T>(bind, row.GetPopupResourcePath()));
    }
    static Task<> Through(Ref<YmUIDialog> dialog); // any dialog or page has closed, however

    void SetConfig(PopupDataConfig& row);

    void Init(Node* node) override;
    void OnStart() override;
    void OnShow() override;
    void OnShowed() override;

protected:
    virtual void OnDataAssigned() {} // row and product are bound
    virtual void OnBtn_Close() { OnClose(); }
    virtual void OpenActivityLevelPopup(); // its Play: nothing follows it but the level

    void Buy();                                                                   // the row's product
    Task<> Buy(Store::Order order);                                               // or any that it offers; it hears of no other purchase
    virtual void OnPayResult(int product, const std::optional<Receipt>& receipt); // closes, and shows the goods
    void ShowGoods(const Receipt& receipt);

    void LeadsTo(Task<> next) { m_Following.push_back(std::move(next)); } // the player is through only after this; say so before it closes

private:
    std::vector<Task<>> m_Following;
    Tap m_BtnClose{this, "Bg/btn_close", &PopupBase::OnBtn_Close, {.mayMiss = true}};
};
