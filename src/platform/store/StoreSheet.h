#pragma once
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/words/YmUILangText.h"

// The stand-in store's question. It belongs to the phone: it lies above everything, and the game pauses below it.
class StoreSheet final : public Component, public Bound {
    COMPONENT(StoreSheet)
public:
    static Task<bool> Ask(int name, std::string sku, std::string price); // true: Buy

private:
    Completion<bool> m_Answer;

    Child<YmUILangText> m_Name{this, "sheet/product"};
    Child<Text> m_Sku{this, "sheet/sku"}, m_Price{this, "sheet/price"};
    Tap m_OnBuy{this, "sheet/btn_pay", &StoreSheet::OnBuy};
    Tap m_OnCancel{this, "sheet/btn_cancel", &StoreSheet::OnCancel};

    void OnBuy() { m_Answer.Set(true); }
    void OnCancel() { m_Answer.Set(false); }
    void OnDestroy() override { OnCancel(); }
};
