#include "app/account/UIPopup_ChooseIcon.h"

#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/YmUIDialogManager.h"

void UIPopup_ChooseIcon::Show() { YmUIDialogManager::ShowDialog<UIPopup_ChooseIcon>().Forget(); }

void UIPopup_ChooseIcon::Init(Node* node) {
    YmUIDialog::Init(node);
    for (auto& cell : _iconContainer->Children()) {
        auto* item = cell->Get<YmIconItem>();
        item->Bind(*cell);
        item->_itemClickCallback = [this](YmIconItem& tapped) { OnIconItemClicked(tapped); };
        if (cell->Name() == YmBaseSDKManager::Instance().getAppIconName()) OnIconItemClicked(*item);
    }
}

void UIPopup_ChooseIcon::OnIconItemClicked(YmIconItem& item) {
    if (_currentIconItem) _currentIconItem->SetSelected(false);
    _currentIconItem = Ref<YmIconItem>(&item);
    item.SetSelected(true);
}

void UIPopup_ChooseIcon::OnConfirmBtnClicked() {
    if (_currentIconItem) YmBaseSDKManager::Instance().setAppIconName(_currentIconItem->GetNode()->Name());
}
