/*
 * Decides who counts as verified, when they may play and what they may pay, and tells the listener
 * given to Init. OnAdded loads the stored record, Init asks for a check, and the next Update
 * starts it. After that Update looks again every five seconds. The checks may wait for the network
 * time and for the service, and a time that can't be had leads back to the start's check through
 * m_NeedDoMessageCallBack. Play and payment rules all hang on GetUserState, which picks the
 * AgeLimits.
 */
#include "app/realname/YmAgeSDK.h"

#include "app/realname/RealNameWeb.h"
#include "engine/frame/Time.h"
#include "platform/phone/GameServices.h"

using enum EventMessage;

namespace {
constexpr float CheckSeconds = 5;
constexpr int TimeRetries = 5, RetryMilliseconds = 2000, YoungestPayer = 8;
constexpr int Refusals[] = {0, 2, 2001}; // states that a record may hold
} // namespace

YmAgeSDK& YmAgeSDK::Instance() { return GameService<YmAgeSDK>(); }

void YmAgeSDK::OnAdded() {
    Service<YmAgeSDK>::Set(this);
    m_userdata = YmAgeSDKData::Load();
    m_UserAge = Card().GetAge();
}

void YmAgeSDK::OnDestroy() {
    // Clears the service only while it still points here, so that a successor keeps its place.
    if (Service<YmAgeSDK>::Get() == this) Service<YmAgeSDK>::Set(nullptr);
}

void YmAgeSDK::Init(std::function<void(EventMessage)> onReceivedMessage, YmAgeSDKParam param) {
    m_OnReceivedMessage = std::move(onReceivedMessage);
    m_YmAgeSDKParam = std::move(param);
    m_NeedDoMessageCallBack = true;
    // Asks for the time early. A check that comes while this request is under way shares its
    // answer.
    if (GetUserState() != AgeState::成年 && LacksTime()) m_NetTime.SyncNetTime().Forget();
}

void YmAgeSDK::ClearData() {
    m_userdata = {};
    m_UserAge = 0;
    m_userdata.Save();
}

// ---------------------------------------------------------------- who plays

Task<YmAgeSDK::Result> YmAgeSDK::SubmitUserID(std::string name, std::string id) {
    if (m_YmAgeSDKParam.AppId.empty()) co_return Result{认证失败, 0};
    co_return co_await Verify(std::move(name), std::move(id));
}

// Only a refusal erases what was there.
Task<YmAgeSDK::Result> YmAgeSDK::Verify(std::string name, std::string id) {
    // Without the time nobody is verified, so the service isn't even asked.
    if (LacksTime()) co_await m_NetTime.SyncNetTime();
    if (LacksTime()) co_return Result{时间同步失败, RealNameWeb::NoTime};
    const int status = co_await RealNameWeb::CheckUserValid(m_YmAgeSDKParam.AppId, id, name);
    // A negative status is no verdict, so the old record stays as it was.
    if (status < 0) co_return Result{网络错误, status};
    if (status != YmAgeSDKData::Verified && status != YmAgeSDKData::Pending) {
        ClearData();
        co_return Result{认证失败, status};
    }
    // Name, number and state are replaced, while the month's payments in the record stay.
    m_userdata.username = name;
    m_userdata.userid = id;
    m_userdata.state = status;
    m_userdata.Save();
    m_UserAge = Card().GetAge();
    co_return Result{认证成功, status};
}

bool YmAgeSDK::IsValidate() const {
    // State 1, still pending, passes as 3 does, provided that the number's own check digit and
    // birth date hold.
    return !m_YmAgeSDKParam.启用实名认证 || (!std::ranges::count(Refusals, m_userdata.state) && Card().Validate());
}

// With the check on, the age comes from the stored number and SetUserAge has no effect.
AgeState YmAgeSDK::GetUserState() const { return m_YmAgeSDKParam.启用实名认证 ? Card().GetAgeState() : YmIDCard::GetAgeState(m_UserAge); }
int YmAgeSDK::GetUserStateInt() const { return GetUserState() == AgeState::成年 ? 2 : Limits().minor; }

// ---------------------------------------------------------------- watching

void YmAgeSDK::Send(EventMessage message) const {
    if (m_OnReceivedMessage) m_OnReceivedMessage(message);
}

void YmAgeSDK::Update() {
    // Clears the request before starting the check, so it runs once for each time the flag is set.
    if (std::exchange(m_NeedDoMessageCallBack, false)) return CheckAtStart().Forget();
    if (!m_OnReceivedMessage || (m_CheckTick += Time::UnscaledDelta()) <= CheckSeconds) return;
    // Reset before CanInterruptGame is tested, so a check that is held back comes up again five
    // seconds later, not in the next frame.
    m_CheckTick = 0;
    if (!CanInterruptGame) return;
    if (!IsValidate() || GetUserState() == AgeState::未认证) Send(显示认证窗口);
    else if (Limits().minor) CheckHour(false).Forget();
}

Task<> YmAgeSDK::CheckAtStart() {
    // States 0 and 1 are asked about again at each start, if name and number are there. State 3
    // isn't.
    const bool pending = !m_userdata.username.empty() && !m_userdata.userid.empty() && m_userdata.state <= YmAgeSDKData::Pending;
    if (pending && !m_YmAgeSDKParam.AppId.empty()) {
        const EventMessage result = (co_await Verify(m_userdata.username, m_userdata.userid)).message;
        if (result == 时间同步失败) {
            co_await RetryTime();
            co_return;
        }
        // A pending player whose number holds may go on without a network; only others are stopped
        // here.
        if (result == 网络错误 && !IsValidate()) co_return Send(网络错误);
    }
    if (!IsValidate()) Send(显示认证窗口);
    else if (!CanInterruptGame || GetUserState() == AgeState::成年) Send(开始游戏);
    else co_await CheckHour(true);
}

// At the start the listener must hear that play may begin. The check every five seconds stays
// silent unless something is wrong.
Task<> YmAgeSDK::CheckHour(bool tellIfAllowed) {
    if (LacksTime()) co_await m_NetTime.SyncNetTime();
    if (LacksTime()) co_await RetryTime();
    else if (!CheckPlayedTime()) Send(未成年人非游戏时间);
    else if (tellIfAllowed) Send(开始游戏);
}

Task<> YmAgeSDK::RetryTime() {
    // Five tries wait 2000 ms each, 10 seconds in all besides the requests. The sixth call reports
    // failure and asks for no new check.
    if (m_SyncNetTimeErrorCount >= TimeRetries) co_return Send(时间同步失败);
    Send(时间同步中);
    co_await Milliseconds(RetryMilliseconds);
    ++m_SyncNetTimeErrorCount;
    m_NeedDoMessageCallBack = true;
}

// ---------------------------------------------------------------- when

DateTime YmAgeSDK::Now() const { return m_YmAgeSDKParam.UseLocalTime ? Time::Clock() : m_NetTime.NowNetTime(); }

bool YmAgeSDK::CheckPlayedTime() const { return Limits().minor ? AgeLimits::InPlayWindow(Now()) : GetUserState() == AgeState::成年; }

// Callers compare with 0, so an adult's NoLimit counts as time left, and only 0 means that play is
// barred.
std::int64_t YmAgeSDK::GetPlayLastSeconds() const {
    if (Limits().minor) return AgeLimits::GetPlayedLastSeconds18(Now());
    return GetUserState() == AgeState::成年 ? AgeLimits::NoLimit : 0;
}

DateTime YmAgeSDK::GetNextLoginDateTime() const {
    if (Limits().minor) return AgeLimits::GetNextPlayTime18(Now());
    // Somebody unverified has no next time, which the last second of the year 9999 stands for.
    return GetUserState() == AgeState::成年 ? Now() : DateTime(9999, 12, 31, 23, 59, 59);
}

// ---------------------------------------------------------------- how much

bool YmAgeSDK::MayPayAtAll() const { return m_YmAgeSDKParam.启用实名认证 ? !m_userdata.userid.empty() : m_UserAge >= YoungestPayer; }

// Until the time is known there is no month to look up, so the sum is 0.
int YmAgeSDK::GetCurrentMonthPayAmount() const { return LacksTime() ? 0 : m_userdata.PaidIn(Now()); }

int YmAgeSDK::GetCurrentMonthLeftOverPayAmount() const {
    return MayPayAtAll() ? std::max(0, Limits().month - GetCurrentMonthPayAmount()) : 0;
}

int YmAgeSDK::GetNextCanPayAmount() const {
    // NoLimit is tested first, because as -1 it would win every std::min. With 5000 at once and
    // 2000 left this month, the result is 2000.
    return PayOnceAmount() == AgeLimits::NoLimit ? AgeLimits::NoLimit : std::min(PayOnceAmount(), GetCurrentMonthLeftOverPayAmount());
}

bool YmAgeSDK::CanPayAmount(int amount) const {
    const int most = GetNextCanPayAmount();
    return MayPayAtAll() && (most == AgeLimits::NoLimit || amount <= most);
}

void YmAgeSDK::Pay(int amount) {
    // Only records and tests no limit. A payment needs a month, so the phone's clock steps in
    // while the network time is missing.
    m_userdata.AddPayment(amount, LacksTime() ? Time::Clock() : Now());
    m_userdata.Save();
}
