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

auto Reports(Completion<bool> answer) {
    return [answer](bool success) mutable { answer.Set(success); };
}
// What a new player begins with counts for nothing.
bool HasMore(const YmRemoteStorage::Summary& local, const AccountData& remote) {
    if (!local) return false;
    const int diamonds = std::max(remote.dimaond, CloudCopy::OfNobody().dimaond);
    return local->globalLevel > remote.globalLevel || local->dimaond > diamonds ||
           (local->coinWorld == remote.coinWorld && local->coin > remote.coin);
}
void NoteThatCopiesDiffer() { YmRemoteStorage::Instance().m_NeedSelectSyncStorage = true; }

} // namespace

bool YmAccount::IsSocialAccountLogin() const { return YmBaseSDKManager::Instance().IsSocialAccount(); }

Task<YmAccount::Sync> YmAccount::AutoLogin() {
    co_await Milliseconds(50);
    Log::Info("初始化SDK...");
    Answers answers;
    auto loggedIn = [this, answers](bool success, const std::string& userId) mutable {
        m_UserId = success ? userId : "";
        success ? Log::Info("[初始化]SDK绑定了社交账号，UserId:{}", userId) : Log::Warning("[初始化]SDK没有绑定社交账号");
        answers.signedIn.Set(success);
    };
    YmRemoteStorage::Instance().HoldCommits();
    YmBaseSDKManager::Instance().InitAccountStorage(loggedIn, NoteThatCopiesDiffer, Reports(answers.storageReady));
    co_return co_await CheckStorageSync(answers);
}

YmAccount::Answers YmAccount::Login(Network network) {
    const auto& row = networks[int(network)];
    Answers answers;
    auto step = [&](std::string name) { // any that fails ends it
        return [name, answers](bool success, const std::string& userId) mutable {
            Log::Warning("{}回调:{} - {}", name, success ? "True" : "False", userId);
            if (!success) answers.signedIn.Set(false);
        };
    };
    auto bound = [this, answers, platform = row.platform, log = step("facebook和Velmar账号绑定")](bool success,
                                                                                                  const std::string& userId) mutable {
        log(success, userId);
        if (!success) return;
        OnLoginCallbak(userId, platform);
        answers.signedIn.Set(true);
    };
    YmRemoteStorage::Instance().HoldCommits(); // it may be another account, with another save
    (YmBaseSDKManager::Instance().*row.bind)(step(fmt::format("{}登录", row.name)), step(fmt::format("{}Velmar登录", row.name)), bound,
                                             Reports(answers.storageReady), NoteThatCopiesDiffer);
    return answers;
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

void YmAccount::LogoutFacebook(std::function<void(bool)> callback) {
    YmBaseSDKManager::Instance().LogoutFacebook([this, callback = std::move(callback)](bool success) {
        if (success) {
            m_UserId.clear();
            YmRemoteStorage::Instance().HoldCommits();
        }
        if (callback) callback(success);
    });
}

YmAccount::Sync::State YmAccount::Compare(const YmRemoteStorage::Summary& local, const YmRemoteStorage::Summary& remote, Known known) {
    if (!remote) return Sync::MustChoose; // nobody knows what would be lost
    if (known.incomplete && remote->saved) return known.ownCommit && !HasMore(local, *remote) ? Sync::MustRestore : Sync::MustChoose;
    if (remote->globalLevel <= LastLevelNotWorthAsking) return Sync::Settled;
    if (!local || local->globalLevel < remote->globalLevel) return Sync::MustChoose;
    return local->dimaond < remote->dimaond && !known.ownCommit ? Sync::MustChoose : Sync::Settled; // else they were spent
}

Task<YmAccount::Sync> YmAccount::CheckStorageSync(Answers answers) {
    Sync sync;
    if (!co_await answers.signedIn) co_return sync;
    if (!co_await answers.storageReady) co_return sync;

    auto& storage = YmRemoteStorage::Instance();
    sync.remote = co_await storage.GetRemoteData();
    sync.local = co_await storage.GetLocalData();
    const Sync::State state = Compare(sync.local, sync.remote, {storage.HoldsOwnCommit(), storage.IsIncomplete()});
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
