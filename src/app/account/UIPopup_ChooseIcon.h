#pragma once
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"

// One of the app's icons. Its node is called as the phone knows it.
class YmIconItem final : public Component, public Bound {
    COMPONENT(YmIconItem)
public:
    std::function<void(YmIconItem&)> _itemClickCallback;

    void SetSelected(bool selected) { _bgNode->SetActive(selected); }

private:
    Child<Node> _bgNode{this, "chosen"};
    Tap m_OnClick{this, "", &YmIconItem::OnItemClicked};

    void OnItemClicked() { _itemClickCallback(*this); }
};

// Which icon the game has on the phone's home screen.
class UIPopup_ChooseIcon final : public BareDialog {
    DIALOG(UIPopup_ChooseIcon, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_choose_icon.prefab")
public:
    static void Show() { YmUIDialogManager::ShowDialog<UIPopup_ChooseIcon>().Forget(); }

    void Init(Node* node) override {
        YmUIDialog::Init(node);
        for (auto& cell : _iconContainer->Children()) {
            auto* item = cell->Get<YmIconItem>();
            item->Bind(*cell);
            item->_itemClickCallback = [this](YmIconItem& tapped) { OnIconItemClicked(tapped); };
            if (cell->Name() == YmBaseSDKManager::Instance().getAppIconName()) OnIconItemClicked(*item);
        }
    }

private:
    Ref<YmIconItem> _currentIconItem;

    Child<Node> _iconContainer{this, "Bg/icons"};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &UIPopup_ChooseIcon::OnConfirmBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_ChooseIcon::OnCloseBtnClicked};

    void OnIconItemClicked(YmIconItem& item) {
        if (_currentIconItem) _currentIconItem->SetSelected(false);
        _currentIconItem = Ref<YmIconItem>(&item);
        item.SetSelected(true);
    }

    void OnConfirmBtnClicked() {
        if (_currentIconItem) YmBaseSDKManager::Instance().setAppIconName(_currentIconItem->GetNode()->Name());
    }
};
