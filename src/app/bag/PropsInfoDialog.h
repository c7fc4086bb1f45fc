#pragma once
#include "config/game/CD0_GConfig.h"
#include "engine/layout/Image.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/widgets/PropsItem.h"
#include "ui/words/YmUILangText.h"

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
