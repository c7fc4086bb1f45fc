#include "app/account/YmAccount.h"

#include "engine/core/Log.h"
#include "engine/files/Settings.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/YmBaseSDKManager.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"

namespace {

constexpr int LastLevelNotWorthAsking = 6;
constexpr const char* FirstLoginReported = "firstUserloginFlag";

constexpr struct {
    const char *platform, *name;
    decltype(&YmBaseSDKManager::BindFacebookAccount) bind;
} networks[] = {
    {"facebook", "Facebook", &YmBaseSDKManager::BindFacebookAccount},
    {"apple", "Apple", &YmBaseSDKManager::BindAppleAccount},
};

// The last step ends the sign-in, and any that fails does.
Task<> Follow(std::string name, YmBaseSDKManager::Reply step, bool isLast, YmBaseSDKManager::Reply end) {
    const PhoneReply reply = co_await step;
    Log::Warning("{}回调:{} - {}", name, reply.success ? "True" : "False", reply.text);
    if (isLast || !reply.success) end.Set(reply);
}

} // namespace

bool YmAccount::IsSocialAccountLogin() const { return YmBaseSDKManager::Instance().IsSocialAccount(); }

Task<YmAccount::Sync> YmAccount::AutoLogin() {
    co_await Milliseconds(50);
    Log::Info("初始化SDK...");
    YmRemoteStorage::Instance().HoldCommits();
    const YmBaseSDKManager::SignIn steps = YmBaseSDKManager::Instance().InitAccountStorage();
    m_StorageReady = steps.storage;
    const PhoneReply login = co_await steps.login;
    m_UserId = login.success ? login.text : "";
    login.success ? Log::Info("[初始化]SDK绑定了社交账号，UserId:{}", login.text) : Log::Warning("[初始化]SDK没有绑定社交账号");
    co_return login.success ? co_await CheckStorageSync() : Sync();
}

Task<bool> YmAccount::Login(Network network) {
    const auto& row = networks[int(network)];
    YmRemoteStorage::Instance().HoldCommits(); // it may be another account, with another save
    const YmBaseSDKManager::SignIn steps = (YmBaseSDKManager::Instance().*row.bind)();
    m_StorageReady = steps.storage;
    YmBaseSDKManager::Reply end;
    Follow(fmt::format("{}登录", row.name), steps.network, false, end).Forget();
    Follow(fmt::format("{}Velmar登录", row.name), steps.login, false, end).Forget();
    Follow("facebook和Velmar账号绑定", steps.bound, true, end).Forget();
    const PhoneReply bound = co_await end;
    if (bound.success) OnLoginCallbak(bound.text, row.platform);
    co_return bound.success;
}

void YmAccount::OnLoginCallbak(const std::string& userId, const char* platform) {
    using enum ZRAPro_SGameEvent::ZRA_USER_EVENT;
    m_UserId = userId;
    Log::Warning("登录成功！");
    auto& analytics = ZRAPro_SGameEvent::Instance();
    analytics.SendUserEvent(USER_SET, ZRAParam().AddParam("last_userlogin_date", YmTimeSystem::GetTimeStamp()));
    if (Settings::Get(FirstLoginReported, 0)) return;
    Settings::Set(FirstLoginReported, 1);
    analytics.SendUserEvent(USER_SETONCE, ZRAParam()
                                              .AddParam("first_userlogin_date", YmTimeSystem::GetTimeStamp())
                                              .AddParam("loginchannel", platform)
                                              .AddParam("first_login_bid", userId));
}

Task<bool> YmAccount::LogoutFacebook() {
    YmRemoteStorage::Instance().CommitData().Forget(); // the next account's save may take this one's place
    const bool success = (co_await YmBaseSDKManager::Instance().LogoutFacebook()).success;
    if (success) {
        m_UserId.clear();
        YmRemoteStorage::Instance().HoldCommits();
    }
    co_return success;
}

YmAccount::Sync::State YmAccount::Compare(const YmRemoteStorage::Summary& local, const YmRemoteStorage::Summary& remote, Known known) {
    if (!remote || known.anothers) return Sync::MustChoose; // nobody knows what would be lost, or whose this phone's save shall be
    if (known.incomplete && remote->saved) return known.ownCommit ? Sync::MustRestore : Sync::MustChoose;
    const auto least = remote->globalLevel <= LastLevelNotWorthAsking ? Belonging::Paid
                       : known.ownCommit                              ? Belonging::Earned // what else is gone was spent
                                                                      : Belonging::Spendable;
    Belongings ours = local.value_or(AccountData()).belongings;
    for (auto& [key, theirs] : remote->belongings)
        if (theirs.worth <= least && theirs.count > ours[key].count) return Sync::MustChoose;
    return Sync::Settled;
}

Task<YmAccount::Sync> YmAccount::CheckStorageSync() {
    Sync sync;
    if (!(co_await m_StorageReady).success) co_return sync;

    auto& storage = YmRemoteStorage::Instance();
    sync.remote = co_await storage.GetRemoteData();
    sync.local = co_await storage.GetLocalData();
    const Sync::State state = Compare(sync.local, sync.remote, {storage.HoldsOwnCommit(), storage.IsIncomplete(), storage.IsAnothers()});
    if (state != Sync::Settled) {
        const AccountData local = sync.local.value_or(AccountData()), remote = sync.remote.value_or(AccountData());
        Log::Warning("需要进行本地、远程数据选择，[本地,{}-{}][远程,{}-{}]", local.globalLevel, local.starNum, remote.globalLevel,
                     remote.starNum);
        sync.state = state;
        co_return sync;
    }
    Log::Warning("远程存档为空(或者不满足同步要求)，自动使用本地存档数据！");
    if (co_await storage.OnUseLocal()) sync.state = Sync::Settled;
    co_return sync;
}
