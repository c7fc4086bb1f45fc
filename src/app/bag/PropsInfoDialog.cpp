#include "app/bag/PropsInfoDialog.h"

#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/widgets/PropsItem.h"

Task<> PropsInfoDialog::Show(CD0_Item propsData) {
    co_await YmUIDialogManager::ShowDialog<PropsInfoDialog>([propsData](PropsInfoDialog& dialog) { dialog.data = propsData; });
}

void PropsInfoDialog::OnStart() {
    _titleText->OnSetLanCfgId(data.id_name);
    _descriptionText->OnSetLanCfgId(data.id_detail);
    SetSprite(_iconImage, PropsItem::IconOf(int(data.id)));
}
