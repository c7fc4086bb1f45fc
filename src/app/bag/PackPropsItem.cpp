#include "app/bag/PackPropsItem.h"

#include "ui/dialogs/YmGameResManager.h"
#include "ui/widgets/PropsItem.h"

void PackPropsItem::UpdateItem(CD0_Item item) {
    if (!_propsIcon) Bind(*GetNode());
    PropsData = item;
    _propsCountText->SetText(std::to_string(item.Count()));
    _contentText->OnSetLanCfgId(item.id_name);
    YmGameResManager::SetSprite(*_propsIcon, PropsItem::IconOf(int(item.id)));
}

void PackPropsItem::OnButtonClicked() {
    if (OnClickDelegate) OnClickDelegate(*this);
}
