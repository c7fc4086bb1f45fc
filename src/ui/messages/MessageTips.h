#pragma once
#include "engine/layout/ScrollView.h"
#include "engine/text/Text.h"
#include "ui/dialogs/BareDialog.h"
#include "ui/dialogs/YmUIDialogManager.h"
#include "ui/words/YmUILangText.h"

// A question or a notice: confirm, perhaps cancel, perhaps a close button. Confirm answers true, the others false.
// The back key closes it without an answer, unless confirm is the only button: then it means confirm.
class MessageBox : public BareDialog {
public:
    using Answer = std::function<void(bool confirmed)>;
    struct Words {
        std::string Title, Message, ConfirmText, CancelText; // without a CancelText there is no cancel button
        bool needClose = false;
    };

    void OnShow() override;
    bool OnEscapePressed() override;

protected:
    // Each kind shows at most once at a time. What comes while one of its kind shows is dropped without an answer.
    template <class Box>
    static void Open(Words words, Answer answer, std::function<void(Box&)> more = {}) {
        std::shared_ptr<Subscription> claim = Claim(DialogClassOf<Box>());
        if (!claim) return;
        YmUIDialogManager::ShowDialog<Box>([=](Box& box) {
            box.WhileOpen(Subscription([claim] { claim->End(); })); // the answer may ask again
            box.ShowContent(words, answer);
            if (more) more(box);
        }).Forget();
    }
    static std::string TextOf(int id); // none below 1
    static void LogMessage(int title, int message, int confirm);

private:
    Child<YmUILangText> _TitleText{this, "Bg/title/Text"}, _contentText{this, "Bg/message/view/Text"};
    Child<ScrollView> _scrollRect{this, "Bg/message"};
    Child<YmUILangText> m_SingleText{this, "Bg/buttons/btn_single/Text"}, m_ConfirmText{this, "Bg/buttons/btn_confirm/Text"};
    Child<YmUILangText> m_CancelText{this, "Bg/buttons/btn_cancel/Text"};
    Child<Node> _btnSingleConfirm{this, "Bg/buttons/btn_single"}, _btnMultiConfirm{this, "Bg/buttons/btn_confirm"};
    Child<Node> _btnCancel{this, "Bg/buttons/btn_cancel"}, _btnClose{this, "Bg/btn_close"};
    Tap m_OnConfirm{this, {"Bg/buttons/btn_single", "Bg/buttons/btn_confirm"}, &MessageBox::OnConfirmBtnClicked};
    Tap m_OnCancel{this, {"Bg/buttons/btn_cancel", "Bg/btn_close"}, &MessageBox::OnCancelBtnClicked};
    Answer _dismissCallback;

    static std::shared_ptr<Subscription> Claim(const DialogClass& type); // none while another one has it
    void ShowContent(const Words& words, Answer answer);
    void OnConfirmBtnClicked() { Close(true); }
    void OnCancelBtnClicked() { Close(false); }
    void Close(bool confirmed);
};

//     MessageTips::ShowMessage(Notice, NoConnection, TryAgain, Cancel, [this](bool again) { ... });
template <class Box>
class MessageBoxKind : public MessageBox {
public:
    static constexpr bool Logged = true;

    static void ShowMessage(int title, int message, int confirm, int cancel, Answer answer = {}, bool needClose = false) {
        if constexpr (Box::Logged) LogMessage(title, message, confirm);
        ShowMessage(TextOf(title), TextOf(message), TextOf(confirm), TextOf(cancel), std::move(answer), needClose);
    }
    static void ShowMessage(std::string title, std::string message, std::string confirm, std::string cancel, Answer answer = {},
                            bool needClose = false) {
        Open<Box>({std::move(title), std::move(message), std::move(confirm), std::move(cancel), needClose}, std::move(answer));
    }
};

class MessageTips final : public MessageBoxKind<MessageTips> {
    DIALOG(MessageTips, "Assets/Kitchen/UI_Pub/Prefab/message_tips.prefab")
};

// The same, for good news.
class GladMessageTips final : public MessageBoxKind<GladMessageTips> {
    DIALOG(GladMessageTips, "Assets/Kitchen/UI_Pub/Prefab/message_glad.prefab")
};

// The same over a dialog that stays visible.
class OverlayMessageTips final : public MessageBoxKind<OverlayMessageTips> {
    DIALOG(OverlayMessageTips, "Assets/Kitchen/UI_Pub/Prefab/message_tips.prefab")
    void OnConfig() override;
};

// The same, said by somebody.
class CharacterMessageTips final : public MessageBoxKind<CharacterMessageTips> {
    DIALOG(CharacterMessageTips, "Assets/Kitchen/UI_Pub/Prefab/popup_CharacterMessageTips.prefab")
public:
    static constexpr bool Logged = false;
};
