/*
 * Fills in the usual title and button, opens the box with one button, and holds the real-name
 * check's flag while it is open.
 */
#include "ui/messages/MessagePopup.h"

#include "engine/core/Service.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "ui/messages/SupportDesk.h"
#include "ui/words/TextId.h"

static const TextId Notice{9100053}, Ok{9100004};

void MessagePopup::ShowMessage(std::string title, std::string message, std::string button, std::function<void()> dismissed,
                               bool needFeedback) {
    if (title.empty()) title = Notice();
    if (button.empty()) button = Ok();
    // However the box is answered, the caller hears only that it is over.
    auto answer = [dismissed = std::move(dismissed)](bool) {
        if (dismissed) dismissed();
    };
    // The empty last text is CancelText, which makes it a box with one button.
    Open<MessagePopup>({std::move(title), std::move(message), std::move(button), ""}, answer, [=](MessagePopup& popup) {
        popup._btnContact->SetActive(needFeedback && YmGameConfigManager::Instance().IsIOSCN());
    });
}

void MessagePopup::Init(Node* node) {
    MessageBox::Init(node);
    auto* check = Service<RealNameCheck>::Get();
    // If the flag is set already, it belongs to somebody else, and this box must not clear it when
    // it closes.
    if (!check || check->EventMessageIsDirty) return;
    check->EventMessageIsDirty = true;
    WhileOpen(Subscription([] {
        // Looked up again, as the service may have changed since the box opened.
        if (auto* check = Service<RealNameCheck>::Get()) check->EventMessageIsDirty = false;
    }));
}

void MessagePopup::OnContactBtnClicked() {
    if (auto* desk = Service<SupportDesk>::Get()) desk->ShowFaqSections("E002");
}
