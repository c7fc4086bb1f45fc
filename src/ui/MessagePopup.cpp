/*
 * Shows a notice and hands on a callback when it is confirmed. The shorter forms of ShowMessage
 * fill in what is left out and call the longest, which opens the dialog and sets its texts once it
 * is there. The button and escape share OnConfirmBtnClicked.
 */
#include "ui/MessagePopup.h"

#include "engine/Service.h"
#include "foundation/YmGameConfigManager.h"
#include "ui/SupportDesk.h"
#include "ui/YmLanguageManager.h"
#include "ui/YmUIDialogManager.h"

void MessagePopup::ShowMessage(std::string message, std::function<void()> dismissed, bool needFeedback) {
    ShowMessage("", std::move(message), YmLanguageManager::Instance().GetLanString(9100004), std::move(dismissed), needFeedback);
}
void MessagePopup::ShowMessage(std::string message, std::string button, std::function<void()> dismissed, bool needFeedback) {
    ShowMessage("", std::move(message), std::move(button), std::move(dismissed), needFeedback);
}

void MessagePopup::ShowMessage(std::string title, std::string message, std::string button, std::function<void()> dismissed, bool needFeedback) {
    // The weak pointer lives as long as the callback below that holds the claim, so there is no
    // flag to reset if loading fails. Once the dialog is there, GetDialog finds it. The
    // `dismissed` of a dropped notice isn't called.
    static std::weak_ptr<void> opening; // one that still loads counts as open
    if (!opening.expired() || YmUIDialogManager::GetDialog<MessagePopup>()) return;
    auto claim = std::make_shared<int>();
    opening = claim;
    YmUIDialogManager::ShowDialog<MessagePopup>([=, claim = std::move(claim)](MessagePopup& popup) {
        popup._TitleText->SetText(title.empty() ? YmLanguageManager::Instance().GetLanString(9100053) : title);
        popup._contentText->SetText(message);
        popup._buttonText->SetText(button);
        popup._btnContact->SetActive(needFeedback && YmGameConfigManager::Instance().IsIOSCN());
        popup._dismissCallback = dismissed;
    }).Forget();
}

void MessagePopup::Init(Node* node) {
    YmUIDialog::Init(node);
    auto* check = Service<RealNameCheck>::Get();
    // If the flag is already set, someone else has to clear it. This popup resets only what it set
    // itself.
    if (!check || check->EventMessageIsDirty) return;
    check->EventMessageIsDirty = true;
    WhileOpen(Subscription([] {
        // Asked for again, since the service may be gone by the time the popup closes.
        if (auto* check = Service<RealNameCheck>::Get()) check->EventMessageIsDirty = false;
    }));
}

void MessagePopup::OnShow() {
    YmUIDialog::OnShow();
    BalanceBar::ShowNothing();
}

void MessagePopup::OnConfirmBtnClicked() {
    // The exchange empties the field, so a second tap can't run the callback twice.
    OnClose([dismissed = std::exchange(_dismissCallback, nullptr)] {
        if (dismissed) dismissed();
    });
}

void MessagePopup::OnContactBtnClicked() {
    if (auto* desk = Service<SupportDesk>::Get()) desk->ShowFaqSections("E002");
}

bool MessagePopup::OnEscapePressed() {
    // Escape counts as confirming, so the callback isn't skipped.
    OnConfirmBtnClicked();
    return true;
}
