#include "app/account/UIPopup_AccountSync.h"

#include "app/account/Patiently.h"
#include "app/account/UIPopup_AccountSyncConfirm.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"

namespace {
const TextId OfFacebook{9200015}, OfApple{9200032}, OfDamaged{9609543}, OfAnother{9609549}, Waiting{9200025};
const TextId BroughtBack{9609542};
const TextId DoneTitle{9100065}, Done{9200026}, Ok{9100004}, FailedTitle{9100066}, Failed{9100067}, Retry{9100223};
constexpr float SignSeconds = 0.8f; // so that one sees that something happens
} // namespace

void UIPopup_AccountSync::Settle(const YmAccount::Sync& sync, std::function<void()> completeCallback) {
    if (sync.state == YmAccount::Sync::MustChoose) Show(sync.local, sync.remote, completeCallback);
    if (sync.state == YmAccount::Sync::MustRestore) BringBack(completeCallback).Forget();
}

// Where that fails, the next start tries again.
Task<> UIPopup_AccountSync::BringBack(std::function<void()> completeCallback) {
    if (co_await Patiently(Waiting, YmRemoteStorage::Instance().BringBack())) ShowDone(BroughtBack, completeCallback);
}

void UIPopup_AccountSync::ShowDone(int text, std::function<void()> completeCallback) {
    GladMessageTips::ShowMessage(DoneTitle, text, Ok, 0, [=](bool) {
        YmUIDialogManager::OnCloseAllDialog();
        if (completeCallback) completeCallback();
    });
}

void UIPopup_AccountSync::Show(Summary local, Summary remote, std::function<void()> completeCallback) {
    YmUIDialogManager::ShowDialog<UIPopup_AccountSync>([=](UIPopup_AccountSync& popup) {
        popup.m_AccountData_Local = local;
        popup.m_AccountData_Remote = remote;
        popup.m_SyncCompletedCallback = completeCallback;
    }).Forget();
}

void UIPopup_AccountSync::OnConfig() {
    YmUIDialog::OnConfig();
    OptionsShow = YmUIDialogOptionsShow::默认显示;
}

void UIPopup_AccountSync::OnShow() {
    BareDialog::OnShow();
    const bool apple = YmBaseSDKManager::Instance().GetAccountType() == YmBaseSDKManager::AccountType::Apple;
    auto& storage = YmRemoteStorage::Instance();
    m_TextDescribe->OnSetLanCfgId(storage.IsAnothers() ? OfAnother : storage.IsIncomplete() ? OfDamaged : apple ? OfApple : OfFacebook);
    m_Local->Show(m_AccountData_Local, CloudCopy::Where::Local);
    m_Remote->Show(m_AccountData_Remote, CloudCopy::Where::Remote);
}

void UIPopup_AccountSync::Confirm(CloudCopy::Where side, const Summary& summary) {
    UIPopup_AccountSyncConfirm::Show(side, summary, WhileAlive(*this, [this, side] { Keep(side).Forget(); }));
}

Task<> UIPopup_AccountSync::Keep(CloudCopy::Where side) {
    OperationLoading::Show(Waiting);
    co_await Seconds(SignSeconds);
    auto& storage = YmRemoteStorage::Instance();
    Task<bool> choice = side == CloudCopy::Where::Local ? storage.OnUseLocal() : storage.OnUseRemote();
    if (co_await Patiently(Waiting, std::move(choice))) co_return ShowDone(Done, m_SyncCompletedCallback);
    // Who gives up plays on with this phone's save. Nothing is committed, and the next start asks again.
    auto answer = [this, side](bool retry) { retry ? Keep(side).Forget() : OnClose(); };
    MessageTips::ShowMessage(FailedTitle, Failed, Retry, 0, WhileAlive(*this, answer), true);
}
