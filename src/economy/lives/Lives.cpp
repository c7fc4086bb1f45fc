#include "economy/lives/Lives.h"

#include "economy/booking/Booking.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/GameServices.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/player/MainSave.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

constexpr std::string_view KEY_THEW_LAST_UPDATE_TIME = "KEY_THEW_LAST_UPDATE_TIME"; // the next life counts from here; 0 while full
constexpr std::string_view ReportedTime = "yyyyMMddHHmmss";

GUserData& Save() { return GUserData::Instance(); }
std::int64_t Stamp() { return MainSave().ReadLong(KEY_THEW_LAST_UPDATE_TIME); }
void SetStamp(std::int64_t stamp) { MainSave().WriteLong(KEY_THEW_LAST_UPDATE_TIME, stamp); }
void Report(const std::string& message) { ZRAPro_SGameEvent::Instance().SendEvent_LifeErrorInfo(message); }

const AtGameStart start([] { Lives::Instance(); });

} // namespace

Lives& Lives::Instance() { return GameService<Lives>(); }
void Lives::OnAdded() { Service<Lives>::Set(this); }
void Lives::OnDestroy() {
    if (Service<Lives>::Get() == this) Service<Lives>::Set(nullptr);
}

int Lives::Left() { return std::clamp(Save().GetThew() - Save().GetTempThewCostValue(), 0, Most()); }
int Lives::Most() { return Save().MaxThewValue(); }

void Lives::Change(int lives) {
    auto stored = std::clamp<std::int64_t>(std::int64_t(Save().GetThew()) + lives, 0, Save().GetTempThewCostValue() + Most());
    Save().SetConfigValueIntP1(GUserData::Key::S_体力, int(stored));
    if (lives < 0) Instance().m_Lost -= lives;
}

void Lives::ChargeReserved() {
    int reserved = Save().GetTempThewCostValue();
    if (reserved < 1) return Save().ClearTempThewCostValue();
    Booking::Give("lost lives", {}, [&] {
        Change(-reserved);
        Save().ClearTempThewCostValue();
    });
}

// ---------------------------------------------------------------- coming back

void Lives::Update() {
    m_UpdateTick += Time::Delta();
    if (m_UpdateTick <= 1) return;
    m_UpdateTick = 0;
    Regenerate();
}

void Lives::Regenerate() {
    if (Save().IsThewFull()) {
        m_ToNext.reset();
        LastInvalidThewTime = YmTimeSystem::GetTimeStampRuntime();
        if (Stamp()) SetStamp(0);
    } else if (!Save().IsIthewInInfinite()) {
        if (YmTimeSystem::IsNetworkTimeValid()) CountByNetworkTime();
        else CountByRunningTime();
    }
}

int Lives::Due(std::int64_t elapsed) {
    m_ToNext = int(Thew_Update_Duration - elapsed % Thew_Update_Duration);
    return int(std::clamp<std::int64_t>(elapsed / Thew_Update_Duration, 0, Most() - Left()));
}

void Lives::CountByNetworkTime() {
    std::int64_t now = YmTimeSystem::GetTimeStamp(true);
    if (!Stamp()) SetStamp(now);
    std::int64_t last = Stamp();
    auto today = [] { return YmTimeSystem::GetCurrentDateTime(true).Text(ReportedTime); };

    if (int lives = Due(now - last)) {
        last += lives * Thew_Update_Duration;
        if (!Booking::Give("lives by the clock", {.lives = lives}, [&] { SetStamp(last); })) return;
        ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_SET,
                                                    ZRAParam().AddParam("last_life_time", last));
        Report("当前网络时间有效,刷新时间为:" + today());
    } else if (now < last && std::exchange(canSendThewErrorMsg, false)) {
        DateTime then = YmTimeSystem::OrignalDateTime(DateTime().AddSeconds(double(last)));
        Report("当前网络时间有效,用户调了时间,当前时间为:" + today() + "上一次刷新时间为:" + then.Text(ReportedTime));
    }
}

void Lives::CountByRunningTime() {
    std::int64_t now = YmTimeSystem::GetTimeStampRuntime();
    int lives = Due(now - LastInvalidThewTime);
    if (!lives) return;
    LastInvalidThewTime = now;
    Booking::Give("lives by the clock", {.lives = lives});
    Report(fmt::format("当前网络时间无效,在游戏中恢复体力,游戏运行时间为{}秒", now));
}

bool Lives::ForgetTimeAhead() { return Stamp() > YmTimeSystem::GetTimeStamp(true) && MainSave().Delete(KEY_THEW_LAST_UPDATE_TIME); }
