#pragma once
#include <functional>
#include <string>

// The player's account, as Service<AccountPages>. While it is absent, nothing offers to connect.
class AccountPages {
public:
    virtual ~AccountPages() = default;
    virtual void ShowConnect(std::function<void()> connected) = 0; // also called when a save from the cloud has arrived
    virtual std::string UserId() = 0;                              // may be empty
};
