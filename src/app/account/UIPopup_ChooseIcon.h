#pragma once
#include "ui/dialogs/BareDialog.h"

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
    static void Show();

    void Init(Node* node) override;

private:
    Ref<YmIconItem> _currentIconItem;

    Child<Node> _iconContainer{this, "Bg/icons"};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &UIPopup_ChooseIcon::OnConfirmBtnClicked};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopup_ChooseIcon::OnCloseBtnClicked};

    void OnIconItemClicked(YmIconItem& item);
    void OnConfirmBtnClicked();
};
