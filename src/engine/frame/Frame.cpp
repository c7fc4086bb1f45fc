#include "engine/frame/Frame.h"

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Service.h"
#include "engine/frame/Tasks.h"
#include "engine/frame/Time.h"
#include "engine/scene/Scene.h"

#include <unistd.h>
#include <array>
#include <csignal>

namespace {

struct FrameState {
    std::array<Listeners<>, int(Frame::Phase::Count)> steps;
    std::vector<std::function<void()>> atEnd;
    std::int64_t number = 0;
    std::optional<int> quits;
    bool paused = false;
    Listeners<bool> onPause, onFocus;
    Listeners<> onQuit;
};
FrameState& The() {
    static FrameState state;
    return state;
}

volatile std::sig_atomic_t asked = 0; // to quit

void OnEndOfSession(void (*handler)(int)) { // Ctrl+C, a log-out, a closed terminal
    for (int signal : {SIGINT, SIGTERM, SIGHUP})
        if (std::signal(signal, handler) == SIG_IGN) std::signal(signal, SIG_IGN); // by nohup
}

void RunPhase(Frame::Phase phase) { The().steps[int(phase)].Call(); }

} // namespace

void Frame::Step() {
    ++The().number;
    Time::BeginFrame();
    RunPhase(Phase::Input);
    RunPhase(Phase::Answers);
    Tasks::WakeAnswered();
    RunPhase(Phase::Start);
    Scene::StartNew();
    RunPhase(Phase::Update);
    Scene::Update();
    RunPhase(Phase::Tasks);
    Tasks::WakeDue();
    RunPhase(Phase::Animations);
    RunPhase(Phase::LateUpdate);
    Scene::LateUpdate();
    RunPhase(Phase::Layout);
    RunPhase(Phase::Draw);
    RunPhase(Phase::End);
    for (auto calls = std::exchange(The().atEnd, {}); auto& call : calls) Safely("end of frame", call);
    Tasks::WakeAtEnd();
    RunPhase(Phase::Destruction);
    Scene::FreeMemory();
}

void Frame::Steps(int frames) {
    for (int i = 0; i < frames; ++i) Step();
}

void Frame::For(float seconds) {
    for (double end = Time::Now() + seconds - 1e-6; Time::Now() < end;) Step();
}

int Frame::Run() {
    OnEndOfSession([](int) { asked = 1, alarm(10); }); // one that hangs ends too
    while (!The().quits) {
        Step();
        if (asked) Quit();
    }
    Scene::TellAll([](Component& component) { component.OnQuit(); });
    The().onQuit.Call();
    OnEndOfSession(SIG_DFL); // a bot may start the game again, and step it by itself
    return *The().quits;
}

void Frame::Quit(int code) {
    if (!The().quits) The().quits = code;
}
bool Frame::Quits() { return The().quits.has_value(); }
std::int64_t Frame::Number() { return The().number; }

Subscription Frame::On(Phase phase, std::function<void()> step) { return The().steps[int(phase)].Add(std::move(step)); }
void Frame::AtEnd(std::function<void()> call) { The().atEnd.push_back(std::move(call)); }

void Lifecycle::Pause(bool paused) {
    if (The().paused == paused) return;
    The().paused = paused;
    Scene::TellAll([&](Component& component) { component.OnPause(paused); });
    The().onPause.Call(paused);
}
void Lifecycle::Focus(bool focused) {
    Scene::TellAll([&](Component& component) { component.OnFocus(focused); });
    The().onFocus.Call(focused);
}
bool Lifecycle::Paused() { return The().paused; }
Listeners<bool>& Lifecycle::OnPause() { return The().onPause; }
Listeners<bool>& Lifecycle::OnFocus() { return The().onFocus; }
Listeners<>& Lifecycle::OnQuit() { return The().onQuit; }

void ResetEngine() {
    Scene::Clear(true);
    Tasks::StopAll();
    Instances::Clear(); // last, as nodes and tasks make them anew while they end
    The() = FrameState();
    Scene::FreeMemory();
    Time::Reset();
}
