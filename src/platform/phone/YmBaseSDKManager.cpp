#include "platform/phone/YmBaseSDKManager.h"

#include "engine/core/Log.h"
#include "engine/files/Settings.h"
#include "engine/frame/Time.h"
#include "foundation/core/YmDebug.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/GameServices.h"
#include "platform/phone/SDKMessageHandler.h"
#include "ui/touch/YmUIButton.h"

YmBaseSDKManager& YmBaseSDKManager::Instance() { return GameService<YmBaseSDKManager>(); }

// ---------------------------------------------------------------- answers

// What a message of the phone means: which callback it ends, and with what.
struct YmBaseSDKManager::Answer {
    enum Text { None, Msg, MsgIsTrue, Plain }; // what the message brings: nothing to read, {"msg": text}, {"msg": "true"}, "success"
    std::string_view message;
    DoneWithText YmBaseSDKManager::* callback;
    bool success;
    Text text;
    std::string_view log; // when somebody waits for it
    bool keeps = false;   // the callback, for later messages
};

const YmBaseSDKManager::Answer YmBaseSDKManager::Answers[] = {
    {"HandleLoginSuccess", &YmBaseSDKManager::m_VLLoginCallback, true, Answer::Msg, "HandleLoginSuccess.m_LoginCallback"},
    {"HandleLoginFailed", &YmBaseSDKManager::m_VLLoginCallback, false, Answer::None, "HandleLoginFailed.m_LoginCallback"},
    {"HandleFBLoginSuccess", &YmBaseSDKManager::m_FacebookLoginCallback, true, Answer::None,
     "HandleFBLoginSuccess.m_FacebookLoginCallback"},
    {"HandleLogoutSuccess", &YmBaseSDKManager::m_FacebookOutCallback, true, Answer::None, "HandleLogoutSuccess"},
    {"HandleLogoutFailed", &YmBaseSDKManager::m_FacebookOutCallback, false, Answer::None, "HandleLogoutFailed"},
    {"HandleBindingSuccess", &YmBaseSDKManager::m_AccountBindCallback, true, Answer::Msg, "HandleBindingSuccess"},
    {"HandleBindingFailed", &YmBaseSDKManager::m_AccountBindCallback, false, Answer::None, "HandleBindingFailed.m_LoginCallback"},
    {"HandleStorageSuccess", &YmBaseSDKManager::m_StorageInitedCallback, true, Answer::None,
     "HandleStorageSuccess.m_StorageInitedCallback"},
    {"HandleStorageFailed", &YmBaseSDKManager::m_StorageInitedCallback, false, Answer::None, "HandleStorageFailed.m_StorageInitedCallback"},
    {"HandleStorageSaveSuccess", &YmBaseSDKManager::m_SetStorageCallback, true, Answer::None,
     "HandleStorageSaveSuccess.m_SetStorageCallback"},
    {"HandleStorageSaveFailed", &YmBaseSDKManager::m_SetStorageCallback, false, Answer::None,
     "HandleStorageSaveFailed.m_SetStorageCallback"},
    {"HandleSaveSuccess", &YmBaseSDKManager::m_CommitDataCallback, true, Answer::None, ""},
    {"HandleSaveFailed", &YmBaseSDKManager::m_CommitDataCallback, false, Answer::Msg, "HandleSaveFailed.m_CommitDataCallback"},
    {"HandleDeleteDataResult", &YmBaseSDKManager::m_DeleteDataCallback, true, Answer::Plain, "", true},
    {"HandleNotificationAuthorizeComplete", &YmBaseSDKManager::m_AuthorizedCallback, true, Answer::MsgIsTrue, "", true},
    {"HandleSaveToAlbumResult", &YmBaseSDKManager::m_SaveToAlbumCallback, true, Answer::MsgIsTrue, "", true},
};

void YmBaseSDKManager::OnAdded() {
    if (Service<YmBaseSDKManager>::Get()) return Destroy(); // pending answers belong to the first one
    Service<YmBaseSDKManager>::Set(this);
    YmUIButton::SetGlobalCallBack(OnButtonClick);
    auto& messages = SDKMessageHandler::Instance();
    for (const Answer& answer : Answers)
        messages.On(std::string(answer.message), [this, &answer](const std::string& data) { Handle(answer, data); });
    messages.On("HandleTimeResult", [this](const std::string& data) { HandleTimeResult(data); });
    messages.On("HandleStorageUpdate", [this](const std::string&) {
        DebugLog("HandleStorageUpdate");
        if (auto callback = std::exchange(m_StorageUpdateCallback, nullptr)) callback();
    });
    messages.On("HandleATTRequestComplete", [this](const std::string&) {
        if (auto callback = std::exchange(m_OnRequestATTCallback, nullptr)) callback();
    });
}

void YmBaseSDKManager::OnDestroy() {
    if (Service<YmBaseSDKManager>::Get() == this) Service<YmBaseSDKManager>::Set(nullptr);
}

void YmBaseSDKManager::Handle(const Answer& answer, const std::string& data) {
    std::string text = data;
    if (answer.text == Answer::Msg || answer.text == Answer::MsgIsTrue) {
        auto msg = SDKMessageHandler::Msg(data);
        if (!msg) return; // the request stays open
        text = *msg;
    }
    if (answer.text == Answer::MsgIsTrue && text.empty()) return Log::Info("严重错误! 返回的json数据有误!");
    if (!answer.keeps) DebugLog(std::string(answer.message) + (data.empty() ? "" : ":" + data));

    if (answer.callback == &YmBaseSDKManager::m_StorageInitedCallback) {
        m_IsStorageInited = answer.success;
        if (answer.success) m_OnStorageReady.Call();
    }
    auto callback = this->*answer.callback;
    if (!callback) return;
    if (!answer.keeps) this->*answer.callback = nullptr;
    if (!answer.log.empty()) DebugLog(std::string(answer.log));
    bool success = answer.text == Answer::Plain ? text == "success" : answer.text == Answer::MsgIsTrue ? text == "true" : answer.success;
    callback(success, answer.text == Answer::Msg ? text : "");
}

void YmBaseSDKManager::DebugLog(const std::string& message) const {
    if (m_DebugLogCallback) m_DebugLogCallback(message);
    Log::Warning("{}", message);
}

// ---------------------------------------------------------------- requests

static YmBaseSDKManager::DoneWithText WithText(YmBaseSDKManager::Done done) {
    if (!done) return nullptr;
    return [done = std::move(done)](bool success, const std::string&) { done(success); };
}

void YmBaseSDKManager::InitAccountStorage(DoneWithText loginComplete, std::function<void()> storageUpdate, Done storageComplete) {
    m_StorageUpdateCallback = std::move(storageUpdate);
    m_StorageInitedCallback = WithText(std::move(storageComplete));
    Login(std::move(loginComplete));
}
void YmBaseSDKManager::Login(DoneWithText complete) {
    m_VLLoginCallback = std::move(complete);
    Call("login");
}
void YmBaseSDKManager::BindFacebookAccount(DoneWithText facebookLogin, DoneWithText vlLogin, DoneWithText bind, Done storage,
                                           std::function<void()> storageUpdate) {
    m_FacebookLoginCallback = std::move(facebookLogin);
    m_VLLoginCallback = std::move(vlLogin);
    m_AccountBindCallback = std::move(bind);
    m_StorageInitedCallback = WithText(std::move(storage));
    m_StorageUpdateCallback = std::move(storageUpdate);
    Call("bindFacebookAccount");
}
void YmBaseSDKManager::BindAppleAccount(DoneWithText appleLogin, DoneWithText vlLogin, DoneWithText bind, Done storage,
                                        std::function<void()> storageUpdate) {
    BindFacebookAccount(std::move(appleLogin), std::move(vlLogin), std::move(bind), std::move(storage), std::move(storageUpdate));
}
void YmBaseSDKManager::LogoutFacebook(Done callback) {
    m_FacebookOutCallback = WithText(std::move(callback));
    Call("logoutNetWork");
}
void YmBaseSDKManager::Commitdata(DoneWithText complete) {
    m_CommitDataCallback = std::move(complete);
    Call("commitdata");
}
void YmBaseSDKManager::SetStorage(int status, DoneWithText complete) {
    m_SetStorageCallback = std::move(complete);
    Call("setStorage", status);
}
void YmBaseSDKManager::deleteAllData(Done complete) {
    m_DeleteDataCallback = WithText(std::move(complete));
    Call("deleteAllData");
}

bool YmBaseSDKManager::IsAndroidCN() { return YmGameConfigManager::Instance().IsAndroidCN(); }
int YmBaseSDKManager::getUMPStatus() {
    auto& config = YmGameConfigManager::Instance();
    if (config.IsAndroidCN() || config.IsHarmony()) return 3;
    return config.IsIOSCN() ? 1 : Call<std::int32_t>("getUMPStatus");
}
bool YmBaseSDKManager::getSocialPageState() {
    return !(IsAndroidCN() || YmGameConfigManager::Instance().IsIOSCN()) || Call<bool>("getSocialPageState");
}
void YmBaseSDKManager::adjustTrack(const std::string& token, const std::string& json) {
    json.empty() ? Call("adjustTrack", token) : Call("adjustTrack", token, json);
}
void YmBaseSDKManager::showMaxDebuger() {
    if (!IsAndroidCN()) Call("showMaxDebuger");
}

void YmBaseSDKManager::RequestNotificationAuthorization(Done complete) {
    m_AuthorizedCallback = WithText(std::move(complete));
    Call("requestNotificationAuthorization");
}
void YmBaseSDKManager::AddNotification(const std::string& identifier, const std::string& title, const std::string& body,
                                       const std::string& groupName, std::int64_t interval, bool repeats) {
    Call("addNotification", identifier, title, body, groupName, interval, repeats);
}
void YmBaseSDKManager::triggerVibrator(VibratorLevel level) {
    if (Settings::Get("vibration_enable", 1) == 1) Call("triggerVibrator", std::int32_t(level));
}
void YmBaseSDKManager::saveToAlbum(const std::string& imagePath, Done complete) {
    m_SaveToAlbumCallback = WithText(std::move(complete));
    Call("saveToAlbum", imagePath);
}

// ---------------------------------------------------------------- the clock

void YmBaseSDKManager::SetEnableNetWorkTime(bool enable) {
    m_EnableNetWorkTime = enable;
    if (enable) AskForTime();
}

void YmBaseSDKManager::AskForTime() {
    m_NeedUpdateNetworkTime = true;
    m_NetworkTimeValid = false;
    m_UnknownSince = Time::RealSeconds();
}

bool YmBaseSDKManager::NetworkTimeValid() {
    auto* sdk = Service<YmBaseSDKManager>::Get();
    return sdk && (!sdk->m_EnableNetWorkTime || sdk->m_NetworkTimeValid);
}

double YmBaseSDKManager::SecondsOfSilence() {
    auto* sdk = Service<YmBaseSDKManager>::Get();
    return !sdk ? HUGE_VAL : NetworkTimeValid() ? 0 : Time::RealSeconds() - sdk->m_UnknownSince;
}

std::optional<DateTime> YmBaseSDKManager::ServerTimeUtc() const {
    if (!m_EnableNetWorkTime || !m_NetworkTimeValid) return std::nullopt;
    return m_NetworkTime.AddSeconds(Time::RealSeconds() - m_NetworkTimeSetAt); // whatever happens to the phone's clock meanwhile
}

DateTime YmBaseSDKManager::GetCurrentTimeUtc() {
    auto* sdk = Service<YmBaseSDKManager>::Get();
    auto server = sdk ? sdk->ServerTimeUtc() : std::nullopt;
    return server.value_or(Time::ClockUtc());
}
DateTime YmBaseSDKManager::GetCurrentTime(bool) { return GetCurrentTimeUtc().ToLocal(); }

void YmBaseSDKManager::Update() {
    if (!m_EnableNetWorkTime) return;
    if (std::exchange(m_NeedUpdateNetworkTime, false)) {
        m_NetworkTimeValid = false;
        m_AskedAt = Time::RealSeconds();
        updateServerTime();
    } else if (!m_NetworkTimeValid && Time::RealSeconds() - m_AskedAt > 30) {
        m_NeedUpdateNetworkTime = true;
    }
}

void YmBaseSDKManager::OnPause(bool paused) {
    if (!paused && Time::RealSeconds() - m_LastPauseTime > 60) AskForTime();
    m_LastPauseTime = Time::RealSeconds();
}

void YmBaseSDKManager::HandleTimeResult(const std::string& data) {
    if (data == "0") return YmDebug::LogError("HandleTimeResult TimeLengthError: timeStamp get 0");
    auto msg = SDKMessageHandler::Msg(data);
    if (!msg) return;
    if (msg->empty()) return YmDebug::LogError("HandleTimeResult TimeLengthError: time parse error time length error: time lenght < 1");
    std::erase_if(*msg, [](char c) { return c < '0' || c > '9'; });
    if (msg->size() != 14)
        return YmDebug::LogError("HandleTimeResult TimeLengthError: time parse error time length error: timestr is:{}", *msg);
    auto server = DateTime::Parse(*msg, "yyyyMMddHHmmss");
    if (!server) return YmDebug::LogError("HandleTimeResult:no such date response timedata is{}", data);

    // Both are local times of this moment, so their difference holds in UTC too, unless summer time begins or ends between them.
    m_NetworkTime = Time::ClockUtc() + (*server - Time::Clock());
    if (m_NetworkTime.ToLocal() != *server) m_NetworkTime = DateTime(server->ticks, DateTime::Zone::Local).ToUtc();
    m_NetworkTimeSetAt = Time::RealSeconds();
    m_NetworkTimeValid = true;
    if (!OnNetworkTimeValid) return;
    try {
        auto listener = OnNetworkTimeValid;
        listener();
        OnNetworkTimeValid = nullptr;
    } catch (const std::exception& error) {
        m_NetworkTimeValid = false;
        YmDebug::LogError("HandleTimeResult:{} response timedata is{}", error.what(), data);
    }
}
