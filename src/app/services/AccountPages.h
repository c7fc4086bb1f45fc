#pragma once
#include "engine/frame/Task.h"

#include <functional>
#include <string>

// The player's account, as Service<AccountPages>. While it is absent, nothing offers to connect.
class AccountPages {
public:
    using Done = std::function<void()>;

    virtual ~AccountPages() = default;
    virtual void ShowConnect(Done connected, Done synced) = 0; // synced: a save from the cloud has arrived
    virtual std::string UserId() = 0;                          // may be empty
    virtual bool IsSignedIn() = 0;                             // the cloud is ready, and a social account is bound
    virtual Task<bool> SignOut() = 0;
    virtual void ShowEraseData() = 0;
    virtual void ShowChooseIcon() = 0;
};
