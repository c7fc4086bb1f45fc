#include "app/boot/AccountButtons.h"

#include "app/services/AccountPages.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "ui/widgets/BalanceBar.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

void AccountButtons::Awake() {
    Bind(*GetNode());
    btnlikeus->SetActive(false);
    m_ButtonConnect->SetActive(Service<AccountPages>::Get());
    if (!YmBaseSDKManager::Instance().IsSocialAccount()) return;
    HideConnect();
    ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_SET,
                                                ZRAParam().AddParam("last_userlogin_date", YmTimeSystem::GetTimeStamp()));
}

void AccountButtons::OnConnect() {
    BalanceBar::ShowNothing();
    const AccountPages::Done connected = WhileAlive(*this, [this] { HideConnect(); });
    if (auto* account = Service<AccountPages>::Get()) account->ShowConnect(connected, connected);
}

void AccountButtons::HideConnect() {
    m_ButtonConnect->SetActive(false);
    ShowLike();
}

void AccountButtons::CheckLoginInfo() {
    if (auto* account = Service<AccountPages>::Get(); account && !account->UserId().empty()) ShowLike();
}

void AccountButtons::ShowLike() { btnlikeus->SetActive(!YmGameConfigManager::Instance().IsIOSCN()); }

void AccountButtons::Update() {
    if (auto* account = Service<AccountPages>::Get()) m_AccountId->SetUserId(account->UserId());
}

void AccountButtons::OnLike() { YmBaseSDKManager::Instance().IntentToFacebookMainPage(); }
