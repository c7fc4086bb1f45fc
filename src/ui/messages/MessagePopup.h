#pragma once
#include "ui/messages/MessageTips.h"

// A notice with one button, and where the build has one, a way to the support desk. The real-name check tells by it,
// and raises no other notice while one is open.
class MessagePopup final : public MessageBox {
    DIALOG(MessagePopup, "Assets/Kitchen/UI_Pub/Prefab/Authentication/popup_description.prefab")
public:
    static void ShowMessage(std::string message, std::function<void()> dismissed = {}, bool needFeedback = false) {
        ShowMessage("", std::move(message), "", std::move(dismissed), needFeedback);
    }
    // Without a title or a button's text it has the usual ones.
    static void ShowMessage(std::string title, std::string message, std::string button, std::function<void()> dismissed,
                            bool needFeedback = false);

    void Init(Node* node) override;

private:
    Child<Node> _btnContact{this, "Bg/btn_contact"};
    Tap m_OnContact{this, "Bg/btn_contact", &MessagePopup::OnContactBtnClicked};

    void OnContactBtnClicked();
};
