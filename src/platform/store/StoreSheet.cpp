#include "platform/store/StoreSheet.h"

#include "platform/phone/LocalPhone.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIRootObject.h"

static const AssetKey sheetKey("Assets/Phone/StoreSheet.prefab");

Task<bool> StoreSheet::Ask(int name, std::string sku, std::string price) {
    Ref<Template> made = co_await YmGameResManager::LoadPrefab(std::string(sheetKey.Text()));
    if (!made) co_return false;
    Ref<StoreSheet> sheet = made->Instantiate(YmUIRootObject::Instance().GetNode())->Get<StoreSheet>();
    sheet->Bind(*sheet->GetNode());
    sheet->m_Name->OnSetLanCfgId(name);
    sheet->m_Sku->SetText(sku);
    sheet->m_Price->SetText(price);

    Subscription cover = LocalPhone::Instance().Cover([sheet] { sheet->OnCancel(); });
    bool pays = co_await sheet->m_Answer;
    if (sheet) sheet->GetNode()->Destroy();
    co_return pays;
}
