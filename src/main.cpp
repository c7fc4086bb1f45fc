#include "app/boot/SMainStart.h"
#include "engine/core/Command.h"
#include "engine/core/Object.h"
#include "engine/core/Random.h"
#include "engine/dev/Play.h"
#include "engine/draw/Window.h"
#include "engine/files/Asset.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "guides/overlay/Ym_Guide.h"
#include "userdata/saves/YmSaveManager.h"

#include <fmt/format.h>
#include <chrono>
#include <random>

static const Command help("--help", "", "lists the options", [](const Arguments&) {
    fmt::print("./play [option ...] [play file]\n{}", Command::Help());
    return 0;
});
static const Command headless("--headless", "", "no window, no sound device, no waiting");
static const Command live("--live", "",
                          "a play or a bot runs on the real clock, as for a player: with sound, loads beside it and uneven frames");
static const Command data("--data", "FOLDER", "where saves and settings lie; headless runs have an empty folder of their own");
static const Command frames("--frames", "N", "ends after N frames");
static const Command seed("--seed", "N", "the same chances in every run");
static const AssetKey windowIcon("window/icon.png");

static int RunFromTheStart() {
    SMainStart::Open().Forget();
    return Frame::Run();
}

int main(int count, char** words) {
    auto arguments = Command::Parse(count, words);
    if (!arguments) return 2;

    constexpr std::string_view bots[] = {"--bot", "--days", "--kitchen", "--monkey", "--rates", "--tune"}; // never in a person's save
    bool headless = arguments->Has("--headless"), play = !arguments->rest.empty(),
         stepped = headless || play || std::ranges::any_of(bots, [&](auto name) { return arguments->Has(name); });
    if (stepped && arguments->Has("--live")) Time::SetZone("UTC"), Time::SetClock(DateTime(2026, 5, 4, 10, 0, 0));
    else if (stepped) Time::UseFixedStart(!headless);
    Random::Shared().Seed(arguments->Has("--seed") || stepped ? arguments->Number("--seed", 1) : std::random_device()());

    if (arguments->Has("--data")) Files::SetDataFolder(arguments->Get("--data"));
    else if (stepped || arguments->Has("--gallery")) Files::UseEmptyDataFolder(); // its pages give and take

    Window::SetLook("Pomelune Kitchen", windowIcon);
    auto began = std::chrono::steady_clock::now();
    Subscription last;
    if (int most = arguments->Number("--frames", 0))
        last = Frame::On(Frame::Phase::End, [most] {
            if (Frame::Number() >= most) Frame::Quit();
        });
    Ym_Guide::Enable = arguments->Has("--lessons") || (!play && !Command::Chosen(*arguments));
    int code = 1;
    if (auto* command = Command::Chosen(*arguments)) code = command->run(*arguments);
    else if (YmSaveManager::StartGame(*arguments)) code = play ? Play::Run(arguments->rest[0]) : RunFromTheStart();
    auto ran = Frame::Number();
    last.End();
    ResetEngine();
    if (arguments->Has("--frames")) {
        double took = std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count();
        fmt::print("{} frames in {:.3f} s\n", ran, took);
        for (auto& held : Object::Held()) fmt::print("held: {}\n", held);
        fmt::print("{} objects still held\n", Object::Held().size());
    }
    return code;
}
