#pragma once
#include "economy/services/Store.h"
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// A revive pack: its goods, and with them the item that the offer beside it asks for. A level sells one at most.
class Ym_FightLeftPanelRestore final : public Component, public Bound {
    COMPONENT(Ym_FightLeftPanelRestore)
public:
    struct Pack {
        int index, product;
        const char* page; // of its purchases
    };
    static const Pack& Choose(int paidCents, int diamonds); // paid in the last seven days
    static bool& FlagBuy();                                 // one was bought in this level

    void Init(const Pack& pack, const Store::Product& product, Reward::Item item, std::function<void()> useItemRetry);
    bool Buying() const { return m_Buying; }

private:
    Store::Order m_Order;
    bool m_Buying = false;
    std::function<void()> m_UseItemRetry;
    Child<Image> m_Icon{this, "Bg/Icon"};
    Child<Text> m_Amount{this, "Bg/amount"}, m_TextPrice{this, "Bg/btn_act/price/Text"};
    Child<YmUILangText> m_discount{this, "Bg/btn_act/diac/discount"};
    Tap m_OnBuy{this, "Bg/btn_act", &Ym_FightLeftPanelRestore::OnBtn_btn_act};

    Task<> OnBtn_btn_act();
};
