/*
 * Opens message boxes, one of each kind at a time, and reports the answer as true or false.
 * ShowMessage claims the kind through Take, opens the dialog and passes the words to ShowContent;
 * closing the box ends the claim. Close hands the stored answer to OnClose.
 */
#include "ui/MessageTips.h"

#include "engine/Service.h"
#include "ui/YmLanguageManager.h"
#include "ui/YmUIDialogManager.h"

#include <set>

// An id below 1 means no text, which for the cancel button makes a box with a single button.
std::string MessageBox::Look(int textId) { return textId < 1 ? "" : YmLanguageManager::Instance().GetLanString(textId); }

// Returns null when the kind is already in the set. Otherwise the claim takes it out again when it
// ends; it shares ownership of the set, which therefore lasts as long as the claim.
MessageBox::Claim MessageBox::Take(const DialogClass& type) {
    struct Showing {
        std::shared_ptr<std::set<const DialogClass*>> kinds = std::make_shared<std::set<const DialogClass*>>();
    };
    auto kinds = Instances::Of<Showing>().kinds;
    if (!kinds->insert(&type).second) return nullptr;
    return std::make_shared<Subscription>([kinds, &type] { kinds->erase(&type); });
}

template <class Box>
void MessageBoxKind<Box>::ShowMessage(std::string title, std::string message, std::string confirm, std::string cancel, Answer answer, bool needClose) {
    Claim claim = Take(DialogClassOf<Box>());
    // The new question is dropped, and its answer is never called.
    if (!claim) return;
    Words words{std::move(title), std::move(message), std::move(confirm), std::move(cancel), needClose};
    // Holds the claim, so that a box still loading already blocks a second one.
    YmUIDialogManager::ShowDialog<Box>([words = std::move(words), answer = std::move(answer), claim](Box& box) {
        // Ended explicitly, because other copies of the claim may outlive the closing.
        box.WhileOpen(Subscription([claim] { claim->End(); })); // the answer may ask again
        box.ShowContent(words, answer);
    }).Forget();
}
// The template's body is visible only here, so each kind needs its line, or its callers won't
// link.
template class MessageBoxKind<MessageTips>;
template class MessageBoxKind<OverlayMessageTips>;
template class MessageBoxKind<CharacterMessageTips>;

void MessageBox::ShowContent(const Words& words, Answer answer) {
    // Without a cancel text the box is a notice with one button; with it, confirm and cancel
    // appear. Both confirm buttons get the same text, as just one of them is active.
    bool asks = !words.CancelText.empty();
    _TitleText->SetText(words.Title);
    _contentText->SetText(words.Message);
    m_SingleText->SetText(words.ConfirmText);
    m_ConfirmText->SetText(words.ConfirmText);
    m_CancelText->SetText(words.CancelText);
    _btnSingleConfirm->SetActive(!asks);
    _btnMultiConfirm->SetActive(asks);
    _btnCancel->SetActive(asks);
    _btnClose->SetActive(words.needClose);
    _dismissCallback = std::move(answer);
}

void MessageBox::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

void MessageBox::Close(bool confirmed) {
    // Taken out before closing, so it can be given only once and a new answer can be stored
    // meanwhile.
    OnClose([answer = std::exchange(_dismissCallback, nullptr), confirmed] {
        if (answer) answer(confirmed);
    });
}

bool MessageBox::OnEscapePressed() {
    // Escape confirms a notice that has just its single button. Where there is a cancel or close
    // button, it closes the box without passing an answer.
    if (_btnSingleConfirm && _btnSingleConfirm->ActiveSelf() && !_btnClose->ActiveSelf()) Close(true);
    else OnClose();
    return true;
}

void OverlayMessageTips::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}
