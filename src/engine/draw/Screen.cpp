#include "engine/draw/Screen.h"

#include "engine/core/Service.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"

#include <glm/common.hpp>

namespace {
struct Shot {
    float at = 0;
    std::filesystem::path file;
    Subscription step;
};
struct State {
    Shot shot;
    glm::ivec2 size{1440, 720};
    Screen::Orientation orientation = Screen::Orientation::LandscapeLeft;
    float notch = 0;
};
State& The() { return Instances::Of<State>(); }
} // namespace

glm::ivec2 Screen::Size() { return The().size; }
float Screen::Aspect() { return float(The().size.x) / The().size.y; }
Screen::Orientation Screen::GetOrientation() { return The().orientation; }
float Screen::Notch() { return The().notch; }

void Screen::SetSize(glm::ivec2 size) {
    Take(size);
    Window::SetSize(The().size);
}
void Screen::Take(glm::ivec2 size) {
    if (size.x > 0 && size.y > 0) The().size = glm::min(size, 8192);
}
void Screen::SetOrientation(Orientation orientation) { The().orientation = orientation; }
void Screen::SetNotch(float pixels) { The().notch = glm::max(0.f, pixels); }

Ref<Picture> Screen::Blurred() {
    if (!Window::GetRenderer()) return nullptr;
    constexpr float width = 320; // so few pixels that blurring them costs nothing
    Pixels small = Shoot(width / Size().x);
    for (int i = 0; i < 3; ++i) small.Soften(3);
    return Picture::Make(std::move(small), Size());
}

Pixels Screen::Shoot(float scale) {
    glm::ivec2 size = glm::max(glm::ivec2(glm::vec2(Size()) * scale + 0.5f), 1);
    return Window::Read(size, {0, 0, 0, 1}, [&] {
        DrawList& list = DrawList::Shared();
        list.Collect();
        list.Begin(size);
        list.DrawCameras(scale);
        list.Result().Submit();
    });
}

void Screen::ShootAt(float seconds, std::filesystem::path file) {
    The().shot = {seconds, std::move(file), Frame::On(Frame::Phase::Draw, [] {
                      auto& shot = The().shot;
                      if (Time::Now() < shot.at) return;
                      Frame::Quit(Shoot().WritePng(shot.file) ? 0 : 1);
                      shot.step.End();
                  })};
}
