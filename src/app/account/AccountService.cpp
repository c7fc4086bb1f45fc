// What the start, the settings and the economy have of the account.
#include "app/account/Patiently.h"
#include "app/account/UIPopup_AccountSync.h"
#include "app/account/UIPopup_ChooseIcon.h"
#include "app/account/UIPopup_Connect.h"
#include "app/account/UIPopup_EraseData.h"
#include "app/services/AccountPages.h"
#include "economy/booking/Booking.h"
#include "ui/messages/MessageTips.h"
#include "ui/words/TextId.h"
#include "userdata/saves/YmSaveManager.h"
#include "userdata/start/BootMoment.h"

namespace {

const TextId Damaged{9609540}, DamagedButHere{9609541}, PlayOn{9100004}, Asking{9200025};

class AccountService final : public AccountPages, public YmSingleton<AccountService> {
public:
    bool m_Plays = false;

    AccountService() {
        if (!Service<AccountPages>::Get()) Service<AccountPages>::Set(this);
        YmRemoteStorage::Instance();
    }

    // Only who has lost something waits for it. A question that comes too late for the title screen is left for the next start.
    Task<> ResumeAccount() {
        YmAccount::Sync sync;
        if (YmAccount::Instance().IsSocialAccountLogin()) {
            Task<YmAccount::Sync> answer = YmAccount::Instance().AutoLogin();
            sync = co_await (YmRemoteStorage::Instance().IsIncomplete() ? Patiently(Asking, std::move(answer)) : std::move(answer));
        }
        if (!m_Plays) UIPopup_AccountSync::Settle(sync, {});
        const bool settled = sync.state <= YmAccount::Sync::Settled || m_Plays;
        if (settled && SaveFolder::FoundDamage()) MessageTips::ShowMessage(Damaged, DamagedButHere, PlayOn, 0);
    }

    void ShowConnect(Done connected, Done synced) override { UIPopup_Connect::Show(std::move(connected), std::move(synced)); }
    std::string UserId() override { return YmAccount::Instance().UserId(); }
    bool IsSignedIn() override { return YmAccount::Instance().Inited() && YmAccount::Instance().IsSocialAccountLogin(); }
    Task<bool> SignOut() override { return YmAccount::Instance().LogoutFacebook(); }
    void ShowEraseData() override { YmUIDialogManager::ShowDialog<UIPopup_EraseData>().Forget(); }
    void ShowChooseIcon() override { UIPopup_ChooseIcon::Show(); }

private:
    Subscription m_OnBooked = Booking::OnBooked().Add([](const Receipt&) { YmRemoteStorage::Instance().SaveAllData(); });
};

const AtGameStart service([] { AccountService::Instance(); });
const BootMoment resume(BootMoment::SaveSettled, [] { AccountService::Instance().ResumeAccount().Forget(); });
const BootMoment upload(BootMoment::PlayPressed, [] {
    AccountService::Instance().m_Plays = true;
    YmRemoteStorage::Instance().AddRemoteBackgroundUpload();
});

} // namespace
