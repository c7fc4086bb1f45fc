#include "engine/draw/Window.h"

#include "engine/core/Log.h"
#include "engine/core/Service.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/Screen.h"
#include "engine/files/Baked.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/input/Input.h"

#include <malloc.h>
#include <SDL.h>

static const Command sizeOption("--size", "WxH", "the window's or picture's size, such as 1920x1080");
static const Command shotOption("--shot", "FILE", "writes a PNG of what is shown, and ends");
static const Command atOption("--at", "SECONDS", "when --shot is taken; 1 if not given");

namespace {

struct Sdl {
    SDL_Window* window = nullptr;
    SDL_Surface* surface = nullptr; // drawn on where nothing better works
    SDL_Renderer* renderer = nullptr;
    SDL_Cursor* hand = nullptr;
    bool shown = false;
    std::string title, icon;

    void Close() {
        if (hand) SDL_FreeCursor(std::exchange(hand, nullptr));
        if (renderer) SDL_DestroyRenderer(std::exchange(renderer, nullptr));
        if (surface) SDL_FreeSurface(std::exchange(surface, nullptr));
        if (window) SDL_DestroyWindow(std::exchange(window, nullptr));
        shown = false;
    }
    ~Sdl() { // at the end of the process
        Close();
        SDL_Quit();
    }
};
Sdl& Video() {
    static Sdl sdl;
    return sdl;
}

struct Steps { // in the frame
    Subscription draw = Frame::On(Frame::Phase::Draw, [] { Window::Draw(); });
};

void Hints() {
    mallopt(M_MMAP_THRESHOLD, 128 << 10); // most textures of software GL stay out of the heap; less, and each frame's memory would too
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1"); // or naming a driver turns it off
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "1");
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"); // the click that brings the window forward counts too
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // or some desktops lose their shadows while it runs
}

const std::pair<SDL_Keycode, Key> keys[] = {{SDLK_ESCAPE, Key::Back},    {SDLK_AC_BACK, Key::Back},        {SDLK_RETURN, Key::Enter},
                                            {SDLK_KP_ENTER, Key::Enter}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
                                            {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},
                                            {SDLK_DOWN, Key::Down},      {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},
                                            {SDLK_TAB, Key::Tab},        {SDLK_SPACE, Key::Space},         {SDLK_F12, Key::Debug}};
constexpr int buttons[] = {-1, 0, 2, 1}; // by the library's numbers: left, middle, right
constexpr glm::ivec2 SmallestWindow(480, 270);

// The screen within the window's pixels. Scenes are drawn for these shapes; beyond them it gets black bars.
SDL_Rect ScreenInWindow() {
    constexpr glm::ivec2 Tallest(4, 3), Widest(20, 9);
    glm::ivec2 pixels(1);
    SDL_GetRendererOutputSize(Video().renderer, &pixels.x, &pixels.y);
    const glm::ivec2 size = glm::min(pixels, {pixels.y * Widest.x / Widest.y, pixels.x * Tallest.y / Tallest.x});
    return {(pixels.x - size.x) / 2, (pixels.y - size.y) / 2, size.x, size.y};
}

bool AsksForFullScreen(const SDL_KeyboardEvent& key) {
    return key.keysym.sym == SDLK_F11 || (key.keysym.sym == SDLK_RETURN && key.keysym.mod & KMOD_ALT);
}

void SwitchFullScreen() {
    bool full = SDL_GetWindowFlags(Video().window) & SDL_WINDOW_FULLSCREEN;
    SDL_SetWindowFullscreen(Video().window, full ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
}

void ShowIcon() {
    const BakedPicture* picture = Baked::FindPicture(Video().icon);
    if (!picture) return;
    const BakedPiece& piece = picture->piece;
    const BakedPage& page = Baked::Index().pages[piece.page];
    std::vector<uint8_t> pixels = LoadPage(Baked::Folder(), page);
    if (pixels.empty()) return;
    uint8_t* corner = &pixels[(std::size_t(piece.y) * page.width + piece.x) * 4];
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(corner, piece.width, piece.height, 32, page.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(Video().window, icon);
    SDL_FreeSurface(icon);
}

// Beside the desktop's panels and below a title bar. A size that nobody asked for fits there, and is no stamp on a large screen.
SDL_Rect PlaceOnScreen(glm::ivec2 size) {
    constexpr int TitleBar = 40, Usual = 720;
    SDL_Rect room{};
    SDL_GetDisplayUsableBounds(0, &room);
    room.h -= TitleBar;
    if (size.y <= 0) {
        size.y = std::min({std::max(Usual, room.h * 2 / 3), room.h, room.w * 9 / 16});
        size.x = size.y * 16 / 9;
    }
    return {room.x + std::max(0, (room.w - size.x) / 2), room.y + std::max(0, (room.h - size.y) / 2), size.x, size.y};
}

glm::ivec2 ReadSize(const std::string& text) {
    glm::ivec2 size(0);
    if (std::sscanf(text.c_str(), "%dx%d", &size.x, &size.y) != 2) return glm::ivec2(0);
    return size;
}

} // namespace

SDL_Renderer* Window::GetRenderer() { return Video().renderer; }
bool Window::Shown() { return Video().shown; }

void Window::SetLook(std::string title, std::string icon) { Video().title = std::move(title), Video().icon = std::move(icon); }

void Window::Start(const Arguments& arguments) {
    bool shot = arguments.Has("--shot"), hidden = arguments.Has("--headless") || arguments.Has("--strip");
    if (arguments.Has("--size")) Screen::SetSize(ReadSize(arguments.Get("--size")));
    if (shot) {
        if (!Time::Stepped()) Time::UseSteps();
        OpenHidden();
        float at = std::strtof(arguments.Get("--at", "1").c_str(), nullptr);
        Screen::ShootAt(at, arguments.Get("--shot"));
    } else if (!hidden && !Open(arguments.Has("--size") || !arguments.rest.empty() ? Screen::Size() : glm::ivec2(0))) {
        Frame::Quit(1);
    }
}

bool Window::Open(glm::ivec2 size) {
    Hints();
    for (auto name : {SDL_HINT_APP_NAME, "SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"}) // or taskbars and mixers say "game"
        setenv(name, Video().title.c_str(), false);
    bool found = SDL_Init(SDL_INIT_VIDEO) == 0;
    if (found && !std::getenv("SDL_VIDEODRIVER") && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        Log::Error("there is no screen; --headless runs without one, --shot writes a picture");
        return false;
    }
    if (found) {
        const SDL_Rect place = PlaceOnScreen(size);
        Video().window =
            SDL_CreateWindow(Video().title.c_str(), place.x, place.y, place.w, place.h, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        if (Video().window) Video().renderer = SDL_CreateRenderer(Video().window, -1, SDL_RENDERER_PRESENTVSYNC);
        if (Video().window && !Video().renderer) Video().renderer = SDL_CreateRenderer(Video().window, -1, 0);
    }
    if (!Video().renderer) {
        Log::Error("no window: {}", SDL_GetError());
        return false;
    }
    Video().shown = true;
    Video().hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
    SDL_SetWindowMinimumSize(Video().window, SmallestWindow.x, SmallestWindow.y);
    ShowIcon();
    TakePart();
    return true;
}

void Window::TakePart() {
    if (!Video().shown) return;
    Instances::Of<Steps>();
    Input::Touches(); // takes part in the frame from now on
}

bool Window::OpenHidden() {
    if (Video().renderer) return true;
    Hints();
    const char *driver = std::getenv("SDL_RENDER_DRIVER"), *video = std::getenv("SDL_VIDEODRIVER");
    if (!driver || std::string_view(driver) != "software") { // the fastest way without a graphics card
        if (!video) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (!driver) SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        if (SDL_Init(SDL_INIT_VIDEO) == 0) {
            Video().window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_HIDDEN | SDL_WINDOW_OPENGL);
            if (Video().window) Video().renderer = SDL_CreateRenderer(Video().window, -1, SDL_RENDERER_TARGETTEXTURE);
        }
    }
    if (!Video().renderer) {
        Video().surface = SDL_CreateRGBSurfaceWithFormat(0, 64, 64, 32, SDL_PIXELFORMAT_RGBA32);
        if (Video().surface) Video().renderer = SDL_CreateSoftwareRenderer(Video().surface);
    }
    if (!Video().renderer) Log::Error("nothing to draw pictures with: {}", SDL_GetError());
    return Video().renderer;
}

void Window::Close() { Video().Close(); }

void Window::SetSize(glm::ivec2 size) {
    if (Video().shown) SDL_SetWindowSize(Video().window, size.x, size.y);
}

void Window::Draw() {
    if (!Video().shown || (SDL_GetWindowFlags(Video().window) & SDL_WINDOW_MINIMIZED)) return;
    SDL_SetRenderDrawColor(Video().renderer, 0, 0, 0, 255);
    SDL_RenderClear(Video().renderer);
    const SDL_Rect screen = ScreenInWindow();
    SDL_RenderSetViewport(Video().renderer, &screen);
    DrawList& list = DrawList::Shared();
    list.Collect();
    list.Begin(Screen::Size());
    list.DrawCameras();
    list.Result().Submit();
    SDL_RenderSetViewport(Video().renderer, nullptr); // or the library tells fingers within it, and the mouse within the window
    SDL_RenderPresent(Video().renderer);
}

Pixels Window::Read(glm::ivec2 size, Colour background, const std::function<void()>& draw) {
    if (!OpenHidden()) return {};
    SDL_Renderer* renderer = Video().renderer;
    SDL_Texture* target = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, size.x, size.y);
    Pixels pixels(size);
    bool done = target && SDL_SetRenderTarget(renderer, target) == 0;
    if (done) {
        auto byte = [](float part) { return std::uint8_t(part * 255 + 0.5f); };
        SDL_SetRenderDrawColor(renderer, byte(background.r), byte(background.g), byte(background.b), byte(background.a));
        SDL_RenderClear(renderer);
        draw();
        done = SDL_RenderReadPixels(renderer, nullptr, SDL_PIXELFORMAT_RGBA32, pixels.rgba.data(), size.x * 4) == 0;
        SDL_SetRenderTarget(renderer, nullptr);
    }
    if (!done) Log::Error("no picture of {} x {}: {}", size.x, size.y, SDL_GetError());
    if (target) SDL_DestroyTexture(target);
    if (!done) return {};
    for (std::size_t i = 0; i < pixels.rgba.size(); i += 4) // what was blended onto clear pixels has its colours darkened
        if (int alpha = pixels.rgba[i + 3]; alpha > 0 && alpha < 255)
            for (int k = 0; k < 3; ++k) pixels.rgba[i + k] = std::uint8_t(std::min(255, (pixels.rgba[i + k] * 255 + alpha / 2) / alpha));
    return pixels;
}

int Window::LargestPicture() {
    SDL_RendererInfo info{};
    if (OpenHidden()) SDL_GetRendererInfo(Video().renderer, &info);
    return info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : 8192;
}

Window::Graphics Window::GetGraphics() {
    SDL_RendererInfo info{};
    if (!Video().renderer || SDL_GetRendererInfo(Video().renderer, &info) != 0) return {};
    enum GlText : unsigned { Vendor = 0x1F00, Renderer, Version };
    auto ask = reinterpret_cast<const char* (*)(unsigned)>(SDL_GL_GetCurrentContext() ? SDL_GL_GetProcAddress("glGetString") : nullptr);
    auto text = [ask](GlText what) { return ask && ask(what) ? ask(what) : ""; };
    return {info.name, text(Renderer), text(Vendor), text(Version), (info.flags & SDL_RENDERER_TARGETTEXTURE) != 0};
}

void Window::PollEvents() {
    if (!Video().shown) return;
    SDL_PumpEvents(); // first, so that a new size is drawn at once
    glm::ivec2 window(1), pixels(1);
    SDL_GetWindowSize(Video().window, &window.x, &window.y);
    SDL_GetRendererOutputSize(Video().renderer, &pixels.x, &pixels.y);
    bool minimised = SDL_GetWindowFlags(Video().window) & SDL_WINDOW_MINIMIZED;
    const SDL_Rect screen = ScreenInWindow();
    if (!minimised) Screen::Take({screen.w, screen.h});
    auto at = [&](float x, float y) { // from window points to the screen's
        glm::vec2 scale = glm::vec2(pixels) / glm::vec2(glm::max(window, 1));
        return glm::vec2(x * scale.x - screen.x, screen.y + screen.h - y * scale.y);
    };
    auto touch = [&](const SDL_TouchFingerEvent& finger, Touch::Phase phase) {
        if (SDL_GetTouchDeviceType(finger.touchId) > SDL_TOUCH_DEVICE_DIRECT) return; // indirect: a touchpad's fingers move the mouse
        Input::SendTouch(int(finger.fingerId), phase, at(finger.x * window.x, finger.y * window.y));
    };
    SDL_Event event;
    while (SDL_PollEvent(&event)) switch (event.type) {
        case SDL_QUIT: Frame::Quit(); break;
        case SDL_FINGERDOWN: touch(event.tfinger, Touch::Phase::Began); break;
        case SDL_FINGERMOTION: touch(event.tfinger, Touch::Phase::Moved); break;
        case SDL_FINGERUP: touch(event.tfinger, Touch::Phase::Ended); break;
        case SDL_MOUSEMOTION: Input::SendMouse(at(event.motion.x, event.motion.y)); break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            Input::SendMouse(at(event.button.x, event.button.y));
            if (event.button.button < std::size(buttons))
                Input::SendButton(event.type == SDL_MOUSEBUTTONDOWN, buttons[event.button.button]);
            break;
        case SDL_MOUSEWHEEL: // a touchpad also swipes sideways
            Input::SendWheel(std::abs(event.wheel.preciseX) > std::abs(event.wheel.preciseY) ? -event.wheel.preciseX
                                                                                             : event.wheel.preciseY);
            break;
        case SDL_TEXTINPUT: Input::SendText(event.text.text); break;
        case SDL_KEYDOWN:
            if (AsksForFullScreen(event.key)) {
                if (!event.key.repeat) SwitchFullScreen();
                break;
            }
            if (event.key.keysym.sym == SDLK_v && (event.key.keysym.mod & (KMOD_CTRL | KMOD_GUI)) && SDL_IsTextInputActive())
                if (char* text = SDL_GetClipboardText()) {
                    Input::SendText(text);
                    SDL_free(text);
                }
            [[fallthrough]];
        case SDL_KEYUP:
            for (auto [code, key] : keys)
                if (code == event.key.keysym.sym) Input::SendKey(key, event.type == SDL_KEYDOWN);
            break;
        case SDL_WINDOWEVENT:
            switch (event.window.event) {
            case SDL_WINDOWEVENT_MINIMIZED: Lifecycle::Pause(true); break;
            case SDL_WINDOWEVENT_MAXIMIZED: // that is how a maximised window comes back
            case SDL_WINDOWEVENT_RESTORED: Lifecycle::Pause(false); break;
            case SDL_WINDOWEVENT_FOCUS_GAINED: Lifecycle::Focus(true); break;
            case SDL_WINDOWEVENT_FOCUS_LOST: Lifecycle::Focus(false); break;
            default: break;
            }
            break;
        default: break;
        }
}

bool Window::HasTouch() { return Video().shown && SDL_GetNumTouchDevices() > 0; }

void Window::ShowHand(bool shown) {
    if (!Video().hand) return;
    if (SDL_Cursor* wanted = shown ? Video().hand : SDL_GetDefaultCursor(); wanted != SDL_GetCursor()) SDL_SetCursor(wanted);
}

void Window::WantText(bool wanted) {
    if (!Video().shown) return;
    if (wanted) SDL_StartTextInput();
    else SDL_StopTextInput();
}
