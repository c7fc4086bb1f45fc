#include "app/bag/Knapsack.h"

#include "app/bag/PackPropsItem.h"
#include "app/bag/PropsInfoDialog.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialogManager.h"

static const AssetKey propsItemPrefab("Assets/Kitchen/UI_Pub/Prefab/Knapsack/props_item.prefab");

// The treasure hunt's tickets are counted on its own page.
static bool IsTicket(const CD0_Item& item) {
    constexpr int bronze = int(Enum_CD0_GConfig_data::夺宝铜券), gold = int(Enum_CD0_GConfig_data::夺宝金券);
    return int(item.id) >= bronze && int(item.id) <= gold;
}

Task<> Knapsack::Show() { co_await YmUIDialogManager::ShowDialog<Knapsack>(); }

Task<> Knapsack::OnLoadRes(bool comesBack) {
    if (comesBack) co_return;
    _scrollRect->SetEnabled(false);
    Ref<Template> prefab = co_await YmGameResManager::LoadPrefab(propsItemPrefab);
    if (!prefab || !Alive()) co_return;

    std::vector<CD0_Item> _propsList = CD0_GConfig_Helper::Instance().GetUserOwendPropsList();
    std::erase_if(_propsList, IsTicket);
    _emptyTips->SetActive(_propsList.empty());
    _scrollRect->GetNode()->SetActive(!_propsList.empty());
    for (const CD0_Item& item : _propsList) {
        auto* cell = prefab->Instantiate(_scrollRect->m_Content.Get())->Get<PackPropsItem>();
        cell->OnClickDelegate = [this](const CD0_Item& tapped) {
            _scrollRect->SetEnabled(false);
            PropsInfoDialog::Show(tapped).Forget();
        };
        cell->UpdateItem(item);
    }
}

void Knapsack::OnShowed() {
    YmUIDialog::OnShowed();
    _scrollRect->SetEnabled(true);
}
