#pragma once
#include "foundation/core/YmSingleton.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/cloud/YmRemoteStorage.h"

// Binds the player's progress to a social account, and decides whether they must choose between two saves.
class YmAccount : public YmSingleton<YmAccount> {
public:
    enum class Network { Facebook, Apple };
    struct Sync {
        enum State { Failed, Settled, MustChoose, MustRestore } state = Failed;
        YmRemoteStorage::Summary local, remote;
    };

    const std::string& UserId() const { return m_UserId; } // empty until the phone has told it
    bool Inited() const { return YmRemoteStorage::Instance().Inited(); }
    bool IsSocialAccountLogin() const;

    Task<Sync> AutoLogin(); // of the account that is bound already
    Task<bool> Login(Network network);
    Task<Sync> CheckStorageSync(); // after signing in: keeps this phone's save, unless that needs asking or the cloud's is better
    Task<bool> LogoutFacebook();

    struct Known {
        bool ownCommit = false;  // the cloud holds what this save once held
        bool incomplete = false; // something of this phone's save was damaged or lost
        bool anothers = false;   // it was last that of another account
    };
    static Sync::State Compare(const YmRemoteStorage::Summary& local, const YmRemoteStorage::Summary& remote, Known known);

private:
    std::string m_UserId;
    YmBaseSDKManager::Reply m_StorageReady; // of the latest sign-in

    void OnLoginCallbak(const std::string& userId, const char* platform);
};
