#pragma once
#include "app/services/UITextAccountId.h"
#include "ui/dialogs/Bound.h"

// The account's corner of the title screen: connect, or for who is connected the game's social page and the account's id.
class AccountButtons final : public Component, public Bound {
    COMPONENT(AccountButtons)
public:
    void CheckLoginInfo(); // the social page also for an account that is bound to no network

    void Awake() override;
    void Update() override; // the id may come late

private:
    Child<Node> m_ButtonConnect{this, "btn_connect"}, btnlikeus{this, "btn_like"};
    Child<UITextAccountId> m_AccountId{this, "account_id"};
    Tap m_OnConnect{this, "btn_connect", &AccountButtons::OnConnect};
    Tap m_OnLike{this, "btn_like", &AccountButtons::OnLike};

    void OnConnect();
    void HideConnect();
    void ShowLike();
    void OnLike();
};
