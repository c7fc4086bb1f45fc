#pragma once
#include "app/account/SaveCard.h"
#include "app/account/YmAccount.h"
#include "ui/dialogs/BareDialog.h"

// Two saves differ, and the player chooses. Only a choice, or giving up after one that failed, leads out of it.
// Another account's save never becomes this one's: it can be played on as it is, and the next start asks again.
class UIPopup_AccountSync final : public BareDialog {
    DIALOG(UIPopup_AccountSync, "Assets/Kitchen/UI_Pub/Prefab/setting/popup_accountSync.prefab")
public:
    using Summary = YmRemoteStorage::Summary;
    // Whatever a sign-in has left open: asks, or brings the cloud's save back. `completeCallback` follows where the save is settled.
    static void Settle(const YmAccount::Sync& sync, std::function<void()> completeCallback);
    static void Show(Summary local, Summary remote, std::function<void()> completeCallback);

    void OnConfig() override;
    void OnShow() override;
    bool OnEscapePressed() override { return true; }

private:
    Summary m_AccountData_Local, m_AccountData_Remote;
    std::function<void()> m_SyncCompletedCallback;

    Child<YmUILangText> m_TextDescribe{this, "Bg/describe"};
    Child<SaveCard> m_Local{this, "Bg/local"}, m_Remote{this, "Bg/remote"};
    Tap m_OnLocal{this, "Bg/btn_local", &UIPopup_AccountSync::OnUseLocalStorage};
    Tap m_OnRemote{this, "Bg/btn_remote", &UIPopup_AccountSync::OnUseRemoteStorage};

    void OnUseLocalStorage() {
        YmRemoteStorage::Instance().IsAnothers() ? OnClose() : Confirm(CloudCopy::Where::Local, m_AccountData_Local);
    }
    void OnUseRemoteStorage() { Confirm(CloudCopy::Where::Remote, m_AccountData_Remote); }
    static Task<> BringBack(std::function<void()> completeCallback);
    static void ShowDone(int text, std::function<void()> completeCallback);
    void Confirm(CloudCopy::Where side, const Summary& summary);
    Task<> Keep(CloudCopy::Where side);
};
