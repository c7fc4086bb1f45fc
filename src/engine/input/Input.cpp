#include "engine/input/Input.h"

#include "engine/core/Service.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"

#include <algorithm>
#include <array>
#include <deque>
#include <set>

namespace {

struct Happening {
    enum class Kind { Touch, Mouse, Button, Wheel, Key, Text };
    Kind kind;
    int id = 0;                               // finger, button or key
    Touch::Phase phase = Touch::Phase::Began; // of buttons and keys: Began or Ended
    glm::vec2 position{0};
    float notches = 0;
    std::string text = {};
};

struct Switch { // a button or a key
    bool down = false, held = false, up = false;
};

struct State {
    Subscription step = Frame::On(Frame::Phase::Input, [this] { Step(); });
    std::deque<Happening> queue;
    std::vector<Touch> touches;
    std::array<Switch, 3> buttons;
    std::array<Switch, std::size(Key_members)> keys;
    glm::vec2 mouse{0};
    float wheel = 0;
    bool moved = false; // the mouse, in this frame
    std::string typed;
    std::optional<bool> hasTouch;

    void Step();
    bool Take(const Happening& event);
    bool TakeTouch(const Happening& event);
};
State& The() { return Instances::Of<State>(); }

void State::Step() {
    Window::PollEvents();
    std::erase_if(touches, [](auto& touch) { return touch.phase >= Touch::Phase::Ended; });
    for (auto& touch : touches) {
        touch.phase = Touch::Phase::Stationary;
        touch.delta = glm::vec2(0);
    }
    for (auto& button : buttons) button.down = button.up = false;
    for (auto& key : keys) key.down = key.up = false;
    wheel = 0;
    moved = false;
    typed.clear();

    // A finger that came and went since the last frame is seen in two frames, and so are buttons and keys.
    std::set<std::pair<Happening::Kind, int>> late;
    for (auto events = std::exchange(queue, {}); auto& event : events) {
        bool ofMouse = event.kind == Happening::Kind::Mouse || event.kind == Happening::Kind::Button; // these keep their order
        auto who = ofMouse ? std::pair(Happening::Kind::Mouse, 0) : std::pair(event.kind, event.id);
        if (late.contains(who) || !Take(event)) {
            late.insert(who);
            queue.push_back(std::move(event));
        }
    }
    if (!touches.empty()) mouse = touches[0].position;
}

bool State::Take(const Happening& event) {
    switch (event.kind) {
    case Happening::Kind::Touch: return TakeTouch(event);
    case Happening::Kind::Mouse: // a click counts where it was made, however soon the mouse moves on
        if (std::ranges::any_of(buttons, [](auto& button) { return button.down || button.up; })) return false;
        moved |= event.position != mouse;
        mouse = event.position;
        return true;
    case Happening::Kind::Wheel: wheel += event.notches; return true;
    case Happening::Kind::Text: typed += event.text; return true;
    default: break;
    }
    bool key = event.kind == Happening::Kind::Key, down = event.phase == Touch::Phase::Began;
    Switch& which = key ? keys[event.id] : buttons[event.id];
    if (which.down || which.up || (!key && !down && moved)) return false; // what it drags comes along before it lets go
    if (!down && !which.held) return true;
    which.held = down;
    (down ? which.down : which.up) = true;
    return true;
}

bool State::TakeTouch(const Happening& event) {
    auto touch = std::ranges::find(touches, event.id, &Touch::finger);
    if (touch == touches.end()) {
        if (event.phase == Touch::Phase::Began) touches.push_back({event.id, event.phase, event.position, {0, 0}});
        return true;
    }
    if (event.phase == Touch::Phase::Began) return touch->phase < Touch::Phase::Ended; // already down: nothing new
    if (touch->phase == Touch::Phase::Began || touch->phase >= Touch::Phase::Ended) return false;
    if (event.phase >= Touch::Phase::Ended && touch->phase == Touch::Phase::Moved) return false;
    touch->delta += event.position - touch->position;
    touch->position = event.position;
    touch->phase = event.phase;
    return true;
}

} // namespace

const std::vector<Touch>& Input::Touches() { return The().touches; }
bool Input::HasTouch() { return The().hasTouch.value_or(Window::HasTouch()); }
glm::vec2 Input::MousePosition() { return The().mouse; }
bool Input::MouseDown(int button) { return The().buttons[button].down; }
bool Input::MouseHeld(int button) { return The().buttons[button].held; }
bool Input::MouseUp(int button) { return The().buttons[button].up; }
float Input::Wheel() { return The().wheel; }
bool Input::KeyDown(Key key) { return The().keys[int(key)].down; }
bool Input::KeyHeld(Key key) { return The().keys[int(key)].held; }
bool Input::KeyUp(Key key) { return The().keys[int(key)].up; }
const std::string& Input::Typed() { return The().typed; }
void Input::WantText(bool wanted) { Window::WantText(wanted); }

void Input::SendTouch(int finger, Touch::Phase phase, glm::vec2 position) {
    The().queue.push_back({.kind = Happening::Kind::Touch, .id = finger, .phase = phase, .position = position});
}
void Input::SendMouse(glm::vec2 position) { The().queue.push_back({.kind = Happening::Kind::Mouse, .position = position}); }
void Input::SendButton(bool down, int button) {
    if (button < 0 || button >= int(The().buttons.size())) return;
    The().queue.push_back({.kind = Happening::Kind::Button, .id = button, .phase = down ? Touch::Phase::Began : Touch::Phase::Ended});
}
void Input::SendWheel(float notches) { The().queue.push_back({.kind = Happening::Kind::Wheel, .notches = notches}); }
void Input::SendKey(Key key, bool down) {
    The().queue.push_back({.kind = Happening::Kind::Key, .id = int(key), .phase = down ? Touch::Phase::Began : Touch::Phase::Ended});
}
void Input::SendText(std::string text) { The().queue.push_back({.kind = Happening::Kind::Text, .text = std::move(text)}); }
void Input::SetHasTouch(bool has) { The().hasTouch = has; }
