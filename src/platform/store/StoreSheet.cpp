#include "platform/store/StoreSheet.h"

static const AssetKey sheetKey("Assets/Phone/StoreSheet.prefab");

Task<bool> StoreSheet::Ask(int name, std::string sku, std::string price) {
    Ref<StoreSheet> sheet = co_await Open<StoreSheet>(sheetKey);
    if (!sheet) co_return false;
    sheet->m_Name->OnSetLanCfgId(name);
    sheet->m_Sku->SetText(sku);
    sheet->m_Price->SetText(price);
    bool pays = co_await sheet->m_Answer;
    sheet->Close();
    co_return pays;
}
