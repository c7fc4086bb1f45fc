/*
 * Takes a message box from its claim to its answer. Open asks Claim for the kind, ShowContent
 * fills the box and keeps the answer, OnShow places the text, and Close passes the answer on. The
 * claims are shared by all kinds, told apart by the address of their DialogClass.
 */
#include "ui/messages/MessageTips.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "ui/words/YmLanguageManager.h"

#include <set>

std::string MessageBox::TextOf(int id) { return id < 1 ? "" : YmLanguageManager::Instance().GetLanString(id); }

void MessageBox::LogMessage(int title, int message, int confirm) {
    Log::Warning("ShowMessage:{},{},{}", TextOf(title), TextOf(message), TextOf(confirm));
}

std::shared_ptr<Subscription> MessageBox::Claim(const DialogClass& type) {
    struct Showing {
        std::shared_ptr<std::set<const DialogClass*>> kinds = std::make_shared<std::set<const DialogClass*>>();
    };
    // A copy of the pointer, which the claim captures too, so the set lives as long as a claim can
    // still erase from it.
    auto kinds = Instances::Of<Showing>().kinds;
    if (!kinds->insert(&type).second) return nullptr;
    return std::make_shared<Subscription>([kinds, &type] { kinds->erase(&type); });
}

void MessageBox::ShowContent(const Words& words, Answer answer) {
    bool asks = !words.CancelText.empty();
    _TitleText->SetText(words.Title);
    _contentText->SetText(words.Message);
    // Both confirm buttons get the text; only one of them is switched on below.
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
    BareDialog::OnShow();
    // Sizes are read next, so the new text must be laid out first.
    Layout::Now(*_scrollRect->GetNode());
    float hidden = _contentText->GetNode()->Size().y - _scrollRect->GetNode()->Size().y;
    // A text of 300 in a view of 200 hides 100 and moves by -50; one of 100 gives +50, which is
    // cut to 0.
    _scrollRect->SetOffset({0, std::min(0.f, -hidden / 2)}); // short words stand in the middle, long ones begin at the top
}

void MessageBox::Close(bool confirmed) {
    // The answer is moved out, so a second Close finds none and can't answer twice.
    OnClose([answer = std::exchange(_dismissCallback, nullptr), confirmed] {
        if (answer) answer(confirmed);
    });
}

bool MessageBox::OnEscapePressed() {
    if (_btnSingleConfirm->ActiveSelf() && !_btnClose->ActiveSelf()) Close(true);
    else OnClose();
    return true;
}

void OverlayMessageTips::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}
