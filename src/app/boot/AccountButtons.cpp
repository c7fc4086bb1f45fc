#include "app/services/AccountPages.h"
#include "app/services/UITextAccountId.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/dialogs/Bound.h"
#include "ui/widgets/BalanceBar.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

namespace {

// The account's corner of the title screen: connect, or for who is connected the game's social page and the account's id.
class AccountButtons final : public Component, public Bound {
    COMPONENT(AccountButtons)
public:
    void CheckLoginInfo() { // the social page also for an account that is bound to no network
        if (auto* account = Service<AccountPages>::Get(); account && !account->UserId().empty()) ShowLike();
    }

    void Awake() override {
        Bind(*GetNode());
        btnlikeus->SetActive(false);
        m_ButtonConnect->SetActive(Service<AccountPages>::Get());
        if (!YmBaseSDKManager::Instance().IsSocialAccount()) return;
        HideConnect();
        ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_SET,
                                                    ZRAParam().AddParam("last_userlogin_date", YmTimeSystem::GetTimeStamp()));
    }

    void Update() override { // the id may come late
        if (auto* account = Service<AccountPages>::Get()) m_AccountId->SetUserId(account->UserId());
    }

private:
    Child<Node> m_ButtonConnect{this, "btn_connect"}, btnlikeus{this, "btn_like"};
    Child<UITextAccountId> m_AccountId{this, "account_id"};
    Tap m_OnConnect{this, "btn_connect", &AccountButtons::OnConnect};
    Tap m_OnLike{this, "btn_like", &AccountButtons::OnLike};

    void OnConnect() {
        BalanceBar::ShowNothing();
        const AccountPages::Done connected = WhileAlive(*this, [this] { HideConnect(); });
        if (auto* account = Service<AccountPages>::Get()) account->ShowConnect(connected, connected);
    }

    void HideConnect() {
        m_ButtonConnect->SetActive(false);
        ShowLike();
    }
    void ShowLike() { btnlikeus->SetActive(!YmGameConfigManager::Instance().IsIOSCN()); }
    void OnLike() { YmBaseSDKManager::Instance().IntentToFacebookMainPage(); }
};

} // namespace
