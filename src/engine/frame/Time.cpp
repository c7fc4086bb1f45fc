#include "engine/frame/Time.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <ctime>
#include <thread>

namespace {

double Steady() { // goes on while the machine sleeps
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return double(now.tv_sec) + double(now.tv_nsec) * 1e-9;
}
DateTime System() {
    using namespace std::chrono;
    return DateTime::FromUnix(duration<double>(system_clock::now().time_since_epoch()).count());
}

struct TimeState {
    float delta = 0, unscaled = 0, scale = 1;
    double now = 0;
    int frameRate = 60;
    double begun = Steady(), frameBegan = 0;
    std::optional<float> step;
    bool watched = false;          // steps last as long as they say
    double stepped = 0;            // real seconds of the stepped clock
    std::optional<DateTime> clock; // set by a test, as it was at ...
    double clockSetAt = 0;         // ... this real second
};
TimeState state;

} // namespace

float Time::Delta() { return state.delta; }
float Time::UnscaledDelta() { return state.unscaled; }
double Time::Now() { return state.now; }
double Time::RealSeconds() { return state.step ? state.stepped : Steady() - state.begun + state.stepped; }
std::int32_t Time::Milliseconds() { return std::int32_t(std::uint32_t(std::int64_t(RealSeconds() * 1000 + 1e-3))); }

DateTime Time::ClockUtc() {
    if (!state.clock) return System();
    return *state.clock + TimeSpan::Seconds(RealSeconds() - state.clockSetAt);
}
DateTime Time::Clock() { return ClockUtc().ToLocal(); }

float Time::Scale() { return state.scale; }
void Time::SetScale(float scale) { state.scale = std::max(0.f, scale); }
void Time::SetFrameRate(int frames) { state.frameRate = std::max(1, frames); }

void Time::UseSteps(float seconds, bool watched) {
    if (!state.step) state.stepped = RealSeconds();
    state.step = seconds;
    state.watched = watched;
}
void Time::UseFixedStart(bool watched) {
    SetZone("UTC");
    UseSteps(FixedStep, watched);
    SetClock(DateTime(2026, 5, 4, 10, 0, 0));
}
bool Time::Stepped() { return state.step.has_value(); }
void Time::SetClock(DateTime utc) {
    state.clock = DateTime(utc.ticks, DateTime::Zone::Utc);
    state.clockSetAt = RealSeconds();
}
void Time::Pass(double seconds) { state.stepped += seconds; }
void Time::SetZone(const char* zone) {
    setenv("TZ", zone, 1);
    tzset();
}

void Time::BeginFrame() {
    auto waitUntil = [](double due) {
        for (double now = Steady(); now < due; now = Steady()) std::this_thread::sleep_for(std::chrono::duration<double>(due - now));
    };
    if (state.step) {
        if (state.watched) waitUntil(state.frameBegan + *state.step), state.frameBegan = Steady();
        state.unscaled = *state.step;
        state.stepped += *state.step;
    } else {
        double least = 1.0 / state.frameRate, due = state.frameBegan + least;
        waitUntil(due);
        double now = Steady();
        state.unscaled = state.frameBegan ? float(std::min(now - state.frameBegan, 0.1)) : float(least);
        state.frameBegan = now - due < least ? std::max(due, now - 0.001) : now; // small delays don't add up
    }
    state.delta = state.unscaled * state.scale;
    state.now += state.delta;
}

void Time::Reset() { state = {.step = state.step, .watched = state.watched}; }
