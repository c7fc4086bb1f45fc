#pragma once
#include "engine/frame/DateTime.h"
#include "engine/scene/Component.h"
#include "platform/phone/PhoneClass.h"

// The game's one way to the phone: accounts, cloud storage, analytics, notifications, store pages, and the server's time.
// A request keeps one pending callback; a newer request of its kind takes its place. A callback that belongs to a node or
// dialog is wrapped in `WhileAlive`.
class YmBaseSDKManager final : public Component {
    COMPONENT(YmBaseSDKManager)
public:
    enum class VibratorLevel { Light = 1, Medium = 2, Heavy = 3 };
    enum class AccountType { Facebook = 90000, Apple = 90001 };
    using Done = std::function<void(bool)>;
    using DoneWithText = std::function<void(bool, const std::string&)>;

    static YmBaseSDKManager& Instance();

    // ---- the clock: the server's time while it is known, else the phone's own
    std::function<void()> OnNetworkTimeValid; // called once, when the server's time is next known
    void SetEnableNetWorkTime(bool enable);
    static bool NetworkTimeValid();
    static double SecondsOfSilence();                     // since the server's time isn't known; for the rules ask YmTimeSystem::IsSettled
    static DateTime GetCurrentTime(bool netTime = false); // local; the flag changes nothing
    static DateTime GetCurrentTimeUtc();
    static DateTime NetworkTime() { return GetCurrentTime(); }
    static DateTime LocalTime() { return GetCurrentTime(); }
    std::optional<DateTime> ServerTimeUtc() const; // for those who must tell the two clocks apart
    void updateServerTime() { Call("getServerTime"); }

    // ---- account and cloud storage
    bool IsStorageInited() const { return m_IsStorageInited; }
    void InitAccountStorage(DoneWithText loginComplete, std::function<void()> storageUpdate, Done storageComplete);
    void Login(DoneWithText complete);
    void BindFacebookAccount(DoneWithText facebookLogin, DoneWithText vlLogin, DoneWithText bind, Done storage,
                             std::function<void()> storageUpdate);
    void BindAppleAccount(DoneWithText appleLogin, DoneWithText vlLogin, DoneWithText bind, Done storage,
                          std::function<void()> storageUpdate);
    void LogoutFacebook(Done callback);
    bool IsSocialAccount() { return Call<bool>("isSocialAccount"); }
    AccountType GetAccountType() const { return AccountType::Facebook; }
    void OpenCloudArchive() { Call("openCloudArchive"); }
    void SetData(const std::string& key, const std::string& data) { Call("setData", key, data); }
    std::string GetData(const std::string& key) { return Call<std::string>("getData", key); }
    std::string GetRemoteData(const std::string& key) { return Call<std::string>("getRemoteData", key); }
    void Commitdata(DoneWithText complete);
    void SetStorageLocal(DoneWithText complete) { SetStorage(0, std::move(complete)); }
    void SetStorageRemote(DoneWithText complete) { SetStorage(1, std::move(complete)); }
    void SetStorage(int status, DoneWithText complete);
    void SyncCompareStorage(Done complete) {
        m_SyncCompareStorageCallback = std::move(complete), Call("syncCompareStorage");
    } // no answer serves it
    void deleteAllData(Done complete);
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
    void RequestNotificationAuthorization(Done complete);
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
    void saveToAlbum(const std::string& imagePath, Done complete);
    static void OnButtonClick() { Instance().triggerVibrator(VibratorLevel::Light); } // each accepted press of a button

    // ---- nothing on this platform
    void RequestATT(std::function<void()> callback) { m_OnRequestATTCallback = std::move(callback); }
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
    struct Answer;
    static const Answer Answers[];

    DoneWithText m_VLLoginCallback, m_AccountBindCallback, m_FacebookLoginCallback, m_FacebookOutCallback;
    DoneWithText m_CommitDataCallback, m_SetStorageCallback, m_DeleteDataCallback, m_StorageInitedCallback;
    DoneWithText m_AuthorizedCallback, m_SaveToAlbumCallback;
    std::function<void()> m_StorageUpdateCallback, m_OnRequestATTCallback;
    std::function<void(const std::string&)> m_DebugLogCallback;
    Done m_SyncCompareStorageCallback;
    bool m_IsStorageInited = false;
    Listeners<> m_OnStorageReady;

    bool m_EnableNetWorkTime = true, m_NeedUpdateNetworkTime = true, m_NetworkTimeValid = false;
    DateTime m_NetworkTime;        // the server's, in UTC ...
    double m_NetworkTimeSetAt = 0; // ... at this second since start
    double m_AskedAt = 0, m_UnknownSince = 0, m_LastPauseTime = 0;

    PhoneClass m_Phone{LocalPhone::MainClass};

    void OnAdded() override;
    void OnDestroy() override;
    void OnPause(bool paused) override;

    void Handle(const Answer& answer, const std::string& data);
    void AskForTime();
    void HandleTimeResult(const std::string& data);
    static bool IsAndroidCN();

    template <class R = std::monostate, class... Args>
    R Call(const std::string& method, const Args&... args) {
        return m_Phone.Call<R>(method, args...);
    }
};
