#include "economy/lives/Lives.h"

#include "economy/booking/Booking.h"
#include "engine/frame/Time.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/GameServices.h"
#include "userdata/analytics/ZRAPro_SGameEvent.h"
#include "userdata/player/GUserData.h"
#include "userdata/saves/SavedStamp.h"
#include "userdata/saves/YmSaveManager.h"

namespace {

const SavedStamp CountsFrom("KEY_THEW_LAST_UPDATE_TIME"); // the next life; not set while they are full
constexpr std::string_view ReportedTime = "yyyyMMddHHmmss";

GUserData& Save() { return GUserData::Instance(); }
std::string Now() { return YmTimeSystem::GetCurrentDateTime().Text(ReportedTime); }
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
    const std::int64_t running = YmTimeSystem::GetTimeStampRuntime();
    Save().EndWhatIsOver();
    if (Save().IsThewFull()) {
        m_ToNext.reset();
        LastInvalidThewTime = running;
        if (CountsFrom.IsSet()) CountsFrom.Clear();
    } else if (!Save().IsIthewInInfinite()) {
        if (CountsFrom.Mend() && std::exchange(canSendThewErrorMsg, false)) Report("当前网络时间有效,用户调了时间,当前时间为:" + Now());
        if (!CountsFrom.IsSet()) CountsFrom.Set();
        // Without the server's time only what the game has run counts, and the rest when it is known again.
        const bool known = YmTimeSystem::IsNetworkTimeValid();
        if (known) LastInvalidThewTime = running - CountsFrom.Age() % Thew_Update_Duration;
        GiveDue(known ? CountsFrom.Age() : running - LastInvalidThewTime, known);
    }
}

void Lives::GiveDue(std::int64_t elapsed, bool known) {
    m_ToNext = int(Thew_Update_Duration - elapsed % Thew_Update_Duration);
    const auto lives = std::clamp<std::int64_t>(elapsed / Thew_Update_Duration, 0, Most() - Left());
    const std::int64_t rest = std::max<std::int64_t>(0, CountsFrom.Age() - lives * Thew_Update_Duration);
    if (!lives || !Booking::Give("lives by the clock", {.lives = int(lives)}, [&] { CountsFrom.Set(rest); })) return;
    if (known) {
        ZRAPro_SGameEvent::Instance().SendUserEvent(ZRAPro_SGameEvent::ZRA_USER_EVENT::USER_SET,
                                                    ZRAParam().AddParam("last_life_time", YmTimeSystem::GetTimeStamp() - rest));
        Report("当前网络时间有效,刷新时间为:" + Now());
    } else {
        LastInvalidThewTime = YmTimeSystem::GetTimeStampRuntime();
        Report(fmt::format("当前网络时间无效,在游戏中恢复体力,游戏运行时间为{}秒", LastInvalidThewTime));
    }
}

bool Lives::ForgetTimeAhead() { return CountsFrom.Mend(); }
