#pragma once
#include "engine/frame/DateTime.h"
#include "engine/frame/Task.h"
#include "engine/scene/Component.h"
#include "platform/phone/PhoneClass.h"

// How the phone has answered a request.
struct PhoneReply {
    bool success = false;
    std::string text; // a user's id, or why it failed
};

// The game's one way to the phone: accounts, cloud storage, analytics, notifications, store pages, and the server's time.
//     if ((co_await phone.saveToAlbum(path)).success) ...
// Requests of a kind are answered in their order. One that was left without an answer has failed by the time of a later one.
class YmBaseSDKManager final : public Component {
    COMPONENT(YmBaseSDKManager)
public:
    enum class VibratorLevel { Light = 1, Medium = 2, Heavy = 3 };
    enum class AccountType { Facebook = 90000, Apple = 90001 };
    using Reply = Completion<PhoneReply>;
    struct SignIn {
        Reply network, login, bound, storage; // its steps; a phone may leave some out
    };

    static YmBaseSDKManager& Instance();

    // ---- the clock: the server's time while it is known, else the phone's own
    std::function<void()> OnNetworkTimeValid; // called once, when the server's time is next known
    void SetEnableNetWorkTime(bool enable);
    static bool NetworkTimeValid();
    static bool PhoneCounts();                            // the server has been silent for long; for the rules ask YmTimeSystem::IsSettled
    static DateTime GetCurrentTime(bool netTime = false); // local; the flag changes nothing
    static DateTime GetCurrentTimeUtc();
    static DateTime NetworkTime() { return GetCurrentTime(); }
    static DateTime LocalTime() { return GetCurrentTime(); }
    std::optional<DateTime> ServerTimeUtc() const; // for those who must tell the two clocks apart
    void updateServerTime() { Call("getServerTime"); }

    // ---- account and cloud storage
    bool IsStorageInited() const { return m_IsStorageInited; }
    SignIn InitAccountStorage() { return Begin("login"); } // a newer one takes its place
    SignIn BindFacebookAccount() { return Begin("bindFacebookAccount"); }
    SignIn BindAppleAccount() { return BindFacebookAccount(); }
    Reply LogoutFacebook() { return Request(Kind::Logout, "logoutNetWork"); }
    bool IsSocialAccount() { return Call<bool>("isSocialAccount"); }
    AccountType GetAccountType() const { return AccountType::Facebook; }
    void OpenCloudArchive() { Call("openCloudArchive"); }
    void SetData(const std::string& key, const std::string& data) { Call("setData", key, data); }
    std::string GetData(const std::string& key) { return Call<std::string>("getData", key); }
    std::string GetRemoteData(const std::string& key) { return Call<std::string>("getRemoteData", key); }
    Reply Commitdata() { return Request(Kind::Commit, "commitdata"); }
    Reply SetStorageLocal() { return SetStorage(0); }
    Reply SetStorageRemote() { return SetStorage(1); }
    Reply SetStorage(int status) { return Request(Kind::Choice, "setStorage", status); }
    void SyncCompareStorage() { Call("syncCompareStorage"); } // no answer serves it
    Reply deleteAllData() { return Request(Kind::Deletion, "deleteAllData"); }
    std::string GetTorvelBid() { return Call<std::string>("getTorvelBid"); }
    std::string GetArchiveId() { return Call<std::string>("getArchiveId"); }
    Listeners<>& OnStorageReady() { return m_OnStorageReady; }

    // ---- analytics
    void adjustTrack(const std::string& token, const std::string& json);
    void trackFirebaseEvent(const std::string& event) { Call("trackFirebaseEvent", event); }
    void sendEvent(const std::string& event) { Call("sendEvent", event); }
    void trackZRAEvent(const std::string& event, const std::string& json) { Call("trackZRAEvent", event, json); }
    void trackZRAUserAddEvent(const std::string& json) { Call("trackZRAUserAddEvent", json); }
    void trackZRAUserSetEvent(const std::string& json) { Call("trackZRAUserSetEvent", json); }
    void trackZRAUserSetOnceEvent(const std::string& json) { Call("trackZRAUserSetOnceEvent", json); }

    // ---- store, pages, version
    int getUMPStatus(); // 0: not known yet
    std::string GetDeviceUniqueNumber() { return Call<std::string>("getDeviceUniqueNumber"); }
    std::string getChannelName() { return Call<std::string>("getChannelName"); }
    std::string GetVersionName() { return Call<std::string>("getVersionName"); }
    std::string GetOnlineParam(const std::string& key) { return Call<std::string>("GetOnlineParam", key); }
    bool CheckForUpdate() { return IsAndroidCN() && Call<bool>("hasNewVersion"); }
    bool CheckForceUpdate() { return IsAndroidCN() && Call<bool>("isForceUpdateVersion"); }
    std::string GetNewVersionDescription() { return IsAndroidCN() ? Call<std::string>("getUpdateDescription") : ""; }
    bool getSocialPageState();
    bool ShowRating() { return !IsAndroidCN() || Call<bool>("showRatting"); }
    bool availableNativeRatting() const { return false; }
    void PreInAppRatting() { Call("preInAppRatting"); }
    void gotoUpdate() { Call("gotoUpdate"); }
    void gotoMarket() { Call("intentToMarket"); }
    void SendEmail() { Call("sendEmail"); }
    void loginFacebook() { Call("loginFacebook"); }
    void showWebsite(const std::string& url) { Call("showWebsite", url); }
    void IntentToFacebookMainPage() { Call("intentToFacebookMainPage"); }
    void followWeibo() { Call("followWeibo"); }
    void joinQQGroup() { Call("joinQQGroup"); }
    void verifyCDKey(const std::string& key) { Call("verifyCDKey", key); } // SDKMessageHandler gets the answer
    void finishCDKey(const std::string& key) { Call("finishCDKey", key); } // its gift is booked
    void ExitApp() { Call("showExit"); }
    void showMaxDebuger();

    // ---- notifications, vibration, album
    Reply RequestNotificationAuthorization() { return Request(Kind::Notifications, "requestNotificationAuthorization"); }
    void AddNotification(const std::string& identifier, const std::string& title, const std::string& body, const std::string& groupName,
                         std::int64_t interval, bool repeats);
    void RemoveAllPendingNotifications() { Call("removeAllPendingNotifications"); }
    void RemovePendingNotificationWithIdentifier(const std::string& id) { Call("removePendingNotificationWithIdentifier", id); }
    std::string GetNotificationSetupTime() { return Call<std::string>("getNotificationSetupTime"); }
    std::string GetTimeToLaunchViaNotification(const std::string& group) {
        return Call<std::string>("getTimeToLaunchViaNotification", group);
    }
    bool isVibrationSupported() { return Call<bool>("isVibrationSupported"); }
    void triggerVibrator(VibratorLevel level); // unless the player switched it off
    Reply saveToAlbum(const std::string& imagePath) { return Request(Kind::Album, "saveToAlbum", imagePath); }
    static void OnButtonClick() { Instance().triggerVibrator(VibratorLevel::Light); } // each accepted press of a button

    // ---- nothing on this platform
    void RequestATT() {}
    bool IsIDFAAuthorized() const { return false; }
    std::string getAppIconName() const { return ""; }
    void setAppIconName(const std::string&) {}
    void OpenIOSAppSettingPage() {}
    void initGravityEngine() {}
    void trackGravityEngineEvent(const std::string&) {}
    void SendUserLoginEvent(const std::string&, const std::string&) {}

    void SetLogDebugCallback(std::function<void(const std::string&)> callback) { m_DebugLogCallback = std::move(callback); }
    void DebugLog(const std::string& message) const;

    void Update() override;

private:
    enum class Kind { Network, Login, Binding, Logout, Storage, Choice, Commit, Deletion, Notifications, Album };
    struct Pending {
        Kind kind;
        double askedAt; // in seconds since start
        Reply reply;
    };
    struct Answer;
    static const Answer Answers[];

    std::vector<Pending> m_Pending; // in their order
    std::function<void(const std::string&)> m_DebugLogCallback;
    bool m_IsStorageInited = false;
    Listeners<> m_OnStorageReady;

    bool m_EnableNetWorkTime = true, m_NeedUpdateNetworkTime = true, m_NetworkTimeValid = false;
    DateTime m_NetworkTime;        // the server's, in UTC ...
    double m_NetworkTimeSetAt = 0; // ... at this second since start
    double m_AskedAt = 0, m_UnknownSince = 0, m_LastPauseTime = 0;
    static constexpr double Silence = 30, AskAgain = Silence / 4; // seconds: an answer that was lost comes before the phone's clock counts

    PhoneClass m_Phone{LocalPhone::MainClass};

    void OnAdded() override;
    void OnDestroy() override;
    void OnPause(bool paused) override;

    SignIn Begin(const char* method);
    Reply Expect(Kind kind, double patience);
    void Handle(const Answer& answer, const std::string& data);
    void AskForTime();
    void HandleTimeResult(const std::string& data);
    static bool IsAndroidCN();

    template <class... Args>
    Reply Request(Kind kind, const char* method, const Args&... args) {
        constexpr double Patience = 30; // that of the sign which waits for it
        Reply reply = Expect(kind, Patience);
        Call(method, args...);
        return reply;
    }
    template <class R = std::monostate, class... Args>
    R Call(const std::string& method, const Args&... args) {
        return m_Phone.Call<R>(method, args...);
    }
};
