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

// What a message of the phone means: which request it answers, and how.
struct YmBaseSDKManager::Answer {
    enum Text { None, Msg, MsgIsTrue, Plain }; // what the message brings: nothing to read, {"msg": text}, {"msg": "true"}, "success"
    std::string_view message;
    Kind kind;
    bool success;
    Text text;
};

const YmBaseSDKManager::Answer YmBaseSDKManager::Answers[] = {
    {"HandleLoginSuccess", Kind::Login, true, Answer::Msg},
    {"HandleLoginFailed", Kind::Login, false, Answer::None},
    {"HandleFBLoginSuccess", Kind::Network, true, Answer::None},
    {"HandleLogoutSuccess", Kind::Logout, true, Answer::None},
    {"HandleLogoutFailed", Kind::Logout, false, Answer::None},
    {"HandleBindingSuccess", Kind::Binding, true, Answer::Msg},
    {"HandleBindingFailed", Kind::Binding, false, Answer::None},
    {"HandleStorageSuccess", Kind::Storage, true, Answer::None},
    {"HandleStorageFailed", Kind::Storage, false, Answer::None},
    {"HandleStorageSaveSuccess", Kind::Choice, true, Answer::None},
    {"HandleStorageSaveFailed", Kind::Choice, false, Answer::None},
    {"HandleSaveSuccess", Kind::Commit, true, Answer::None},
    {"HandleSaveFailed", Kind::Commit, false, Answer::Msg},
    {"HandleDeleteDataResult", Kind::Deletion, true, Answer::Plain},
    {"HandleNotificationAuthorizeComplete", Kind::Notifications, true, Answer::MsgIsTrue},
    {"HandleSaveToAlbumResult", Kind::Album, true, Answer::MsgIsTrue},
};

void YmBaseSDKManager::OnAdded() {
    if (Service<YmBaseSDKManager>::Get()) return Destroy(); // pending answers belong to the first one
    Service<YmBaseSDKManager>::Set(this);
    YmUIButton::SetGlobalCallBack(OnButtonClick);
    auto& messages = SDKMessageHandler::Instance();
    for (const Answer& answer : Answers)
        messages.On(std::string(answer.message), [this, &answer](const std::string& data) { Handle(answer, data); });
    messages.On("HandleTimeResult", [this](const std::string& data) { HandleTimeResult(data); });
    messages.On("HandleStorageUpdate", [this](const std::string&) { DebugLog("HandleStorageUpdate"); }); // the sign-in compares by itself
    messages.On("HandleATTRequestComplete", [](const std::string&) {});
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
    DebugLog(std::string(answer.message) + (data.empty() ? "" : ":" + data));

    if (answer.kind == Kind::Storage) {
        m_IsStorageInited = answer.success;
        if (answer.success) m_OnStorageReady.Call();
    }
    auto asked = std::ranges::find(m_Pending, answer.kind, &Pending::kind);
    if (asked == m_Pending.end()) return;
    Reply reply = asked->reply;
    m_Pending.erase(asked);
    bool success = answer.text == Answer::Plain ? text == "success" : answer.text == Answer::MsgIsTrue ? text == "true" : answer.success;
    reply.Set({success, answer.text == Answer::Msg ? text : ""});
}

void YmBaseSDKManager::DebugLog(const std::string& message) const {
    if (m_DebugLogCallback) m_DebugLogCallback(message);
    Log::Warning("{}", message);
}

// ---------------------------------------------------------------- requests

// Those of its kind that have waited longer get no answer any more.
YmBaseSDKManager::Reply YmBaseSDKManager::Expect(Kind kind, double patience) {
    const double now = Time::RealSeconds();
    std::vector<Reply> lost;
    std::erase_if(m_Pending, [&](const Pending& asked) {
        const bool over = asked.kind == kind && now - asked.askedAt >= patience;
        if (over) lost.push_back(asked.reply);
        return over;
    });
    Reply reply = m_Pending.emplace_back(Pending{kind, now, {}}).reply;
    for (Reply& none : lost) none.Set({});
    return reply;
}

YmBaseSDKManager::SignIn YmBaseSDKManager::Begin(const char* method) {
    SignIn steps{Expect(Kind::Network, 0), Expect(Kind::Login, 0), Expect(Kind::Binding, 0), Expect(Kind::Storage, 0)};
    Call(method);
    return steps;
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

void YmBaseSDKManager::AddNotification(const std::string& identifier, const std::string& title, const std::string& body,
                                       const std::string& groupName, std::int64_t interval, bool repeats) {
    Call("addNotification", identifier, title, body, groupName, interval, repeats);
}
void YmBaseSDKManager::triggerVibrator(VibratorLevel level) {
    if (Settings::Get("vibration_enable", 1) == 1) Call("triggerVibrator", std::int32_t(level));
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

bool YmBaseSDKManager::PhoneCounts() {
    auto* sdk = Service<YmBaseSDKManager>::Get();
    return !sdk || (!NetworkTimeValid() && Time::RealSeconds() - sdk->m_UnknownSince >= Silence);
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
    } else if (!m_NetworkTimeValid && Time::RealSeconds() - m_AskedAt >= AskAgain) {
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
