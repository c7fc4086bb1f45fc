/*
 * A dialog with two tabs over one grid, where the open tab decides which rows are listed. A tapped
 * cell becomes the selected item, and the preview and the save button follow it. That one button
 * either saves the item or starts its purchase, depending on its lock.
 */
#pragma once
#include "app/profile/AvatarItem.h"
#include "app/profile/UserAvatarItem.h"
#include "engine/layout/ScrollView.h"
#include "engine/text/TextBox.h"
#include "ui/dialogs/YmUIDialog.h"
#include "ui/touch/YmUISelectButton.h"
#include "ui/words/YmUILangText.h"

// The profile: a grid of avatars or of frames to choose from or to buy, a preview, and the name.
class UIPopupAvatar final : public YmUIDialog {
    DIALOG(UIPopupAvatar, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_avatar.prefab")
public:
    static void Show();

    void Init(Node* node) override;
    Task<> OnLoadRes(bool comesBack) override;
    void OnShow() override;
    void OnShowed() override;
    void OnClosed() override;

private:
    using Type = Enum_AvatarConfig_Type;
    // Also decides whether a tap changes the avatar or the frame in the preview.
    Type _displayType = Type::头像;
    // The cell tapped last. OnBtnSave does nothing while it is empty, but UpdateBtnSave needs it
    // set.
    Ref<AvatarItem> selectedItem;

    Child<YmUISelectButton> _selectAvatar{this, "Bg/tabs/avatars"}, _selectFrame{this, "Bg/tabs/frames"};
    Child<ScrollView> m_Grid{this, "Bg/well/grid"};
    // m_Cell is the pattern: it is copied into avatarContent once for each row, and its size sets
    // the grid's spacing.
    Child<Node> avatarContent{this, "Bg/well/grid/Viewport/Content"}, m_Cell{this, "Bg/cell"};
    Child<UserAvatarItem> _currentUserAvatarItem{this, "Bg/preview"};
    Child<TextBox> _inputField{this, "Bg/name"};
    Child<Node> _editImageNode{this, "Bg/name/pencil"}, _guideNode{this, "Bg/well"};
    Child<YmUIButton> _btnSave{this, "Bg/btn_save"};
    Child<YmUILangText> _saveText{this, "Bg/btn_save/Text"}, _costText{this, "Bg/price/Text"};
    Child<Node> _priceNode{this, "Bg/price"};
    Child<Image> _lockCurrencyIcon{this, "Bg/price/icon"};
    Tap m_OnRandom{this, "Bg/btn_random", &UIPopupAvatar::OnBtnRandom, {.quick = true}};
    Tap m_OnSave{this, "Bg/btn_save", &UIPopupAvatar::OnBtnSave};
    Tap m_OnClose{this, "Bg/btn_close", &UIPopupAvatar::OnCloseBtnClicked};

    void OnSelectChanged(Type type);
    void UpdateView();
    void OnItemClicked(AvatarItem& item);
    void UpdateBtnSave();
    void OnBtnSave();
    // Ends at once for a row that isn't locked by a currency.
    Task<> Buy(const AvatarConfig& row);
    void OnEndEdit(const std::string& userName);
    void OnBtnRandom();
};
