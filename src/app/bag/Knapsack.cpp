#include "app/bag/Knapsack.h"

#include "config/game/CD0_GConfig.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"
#include "ui/dialogs/YmGameResManager.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

namespace {

// A cell of the bag: an item's icon, count and name.
class PackPropsItem final : public Component, public Bound {
    COMPONENT(PackPropsItem)
public:
    CD0_Item PropsData;
    std::function<void(const CD0_Item&)> OnClickDelegate;

    void UpdateItem(CD0_Item item) {
        if (!_propsIcon) Bind(*GetNode());
        PropsData = item;
        _propsCountText->SetText(std::to_string(item.Count()));
        _contentText->OnSetLanCfgId(item.id_name);
        YmGameResManager::SetSprite(*_propsIcon, PropsItem::IconOf(int(item.id)));
    }

private:
    Child<Image> _propsIcon{this, "icon"};
    Child<YmUILangText> _propsCountText{this, "bg/num"}, _contentText{this, "content_text"};
    Tap m_OnTap{this, "", &PackPropsItem::OnButtonClicked};

    void OnButtonClicked() {
        if (OnClickDelegate) OnClickDelegate(PropsData);
    }
};

// What an item of the bag is good for.
class PropsInfoDialog final : public YmUIDialog {
    DIALOG(PropsInfoDialog, "Assets/Kitchen/UI_Pub/Prefab/Knapsack/popup_props.prefab")
public:
    static Task<> Show(CD0_Item propsData) {
        co_await YmUIDialogManager::ShowDialog<PropsInfoDialog>([propsData](PropsInfoDialog& dialog) { dialog.data = propsData; });
    }

    void OnStart() override {
        _titleText->OnSetLanCfgId(data.id_name);
        _descriptionText->OnSetLanCfgId(data.id_detail);
        SetSprite(_iconImage, PropsItem::IconOf(int(data.id)));
    }

private:
    CD0_Item data;
    Child<Image> _iconImage{this, "Bg/icon"};
    Child<YmUILangText> _titleText{this, "Bg/title/Text"}, _descriptionText{this, "Bg/description"};
    Tap OnCloseBtnClose{this, "Bg/btn_close", &PropsInfoDialog::OnCloseBtnClicked};
};

} // namespace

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
