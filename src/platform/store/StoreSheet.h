#pragma once
#include "engine/text/Text.h"
#include "platform/phone/PhoneScreen.h"
#include "ui/words/YmUILangText.h"

// The stand-in store's question.
class StoreSheet final : public PhoneScreen {
    COMPONENT(StoreSheet)
public:
    static Task<bool> Ask(int name, std::string sku, std::string price) { // true: Buy
        Ref<StoreSheet> sheet = co_await Open<StoreSheet>(sheetKey);
        if (!sheet) co_return false;
        sheet->m_Name->OnSetLanCfgId(name);
        sheet->m_Sku->SetText(sku);
        sheet->m_Price->SetText(price);
        bool pays = co_await sheet->m_Answer;
        sheet->Close();
        co_return pays;
    }

private:
    static inline const AssetKey sheetKey{"Assets/Phone/StoreSheet.prefab"};
    Completion<bool> m_Answer;

    Child<YmUILangText> m_Name{this, "sheet/product"};
    Child<Text> m_Sku{this, "sheet/sku"}, m_Price{this, "sheet/price"};
    Tap m_OnBuy{this, "sheet/btn_pay", &StoreSheet::Pay};
    Tap m_OnCancel{this, "sheet/btn_cancel", &StoreSheet::Cancel};

    void Pay() { m_Answer.Set(true); }
    void Cancel() override { m_Answer.Set(false); }
};
