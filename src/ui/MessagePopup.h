#pragma once
#include "engine/Text.h"
#include "ui/YmUIDialog.h"
#include "ui/YmUILangText.h"

// A notice with one button, and where the build has one, a way to the support desk. One at a time; others are dropped.
class MessagePopup final : public YmUIDialog {
    DIALOG(MessagePopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_description.prefab")
public:
    static void ShowMessage(std::string message, std::function<void()> dismissed = {}, bool needFeedback = false);
    static void ShowMessage(std::string message, std::string button, std::function<void()> dismissed, bool needFeedback = false);
    static void ShowMessage(std::string title, std::string message, std::string button, std::function<void()> dismissed, bool needFeedback = false);

    void Init(Node* node) override;
    void OnShow() override;
    bool OnEscapePressed() override;

private:
    Child<YmUILangText> _TitleText{this, "Bg/title/Text"}, _contentText{this, "Bg/message/view/Text"}, _buttonText{this, "Bg/btn_confirm/Text"};
    Child<Node> _btnContact{this, "Bg/btn_contact"};
    Tap m_OnConfirm{this, "Bg/btn_confirm", &MessagePopup::OnConfirmBtnClicked};
    Tap m_OnContact{this, "Bg/btn_contact", &MessagePopup::OnContactBtnClicked};
    std::function<void()> _dismissCallback;

    void OnConfirmBtnClicked();
    void OnContactBtnClicked();
};
