#include "userdata/dev/Restart.h"

#include "config/game/AddressableAssetManager.h"
#include "engine/core/Random.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/LocalPhone.h"
#include "userdata/saves/YmSaveManager.h"

#include <fstream>

void Restart::Quit() {
    Frame::Quit();
    Frame::Run(); // its end alone
}

void Restart::Start(const Restart& how) {
    auto scripts = LocalPhone::Instance().Scripts();
    auto channel = YmGameConfigManager::Instance().Channel();
    DateTime now = how.time.value_or(Time::ClockUtc());
    auto screen = Screen::Size();
    ResetEngine();
    if (how.between) how.between();
    Time::SetClock(now);
    Random::Shared().Seed(how.seed);
    Screen::SetSize(screen);
    Window::TakePart();
    Files::SetDataFolder(how.folder);
    Files::LockDataFolder();
    YmGameConfigManager::Instance().SetChannel(channel);
    if (how.samePhone)
        for (auto& [name, answer] : scripts) LocalPhone::Instance().Script(name, answer);
    YmSaveManager::StartGameServices();
    AddressableAssetManager::Instance().LoadTables().Forget();
}

// The process lives on, so what the game still writes as it is taken apart is undone.
void Restart::Kill(Restart how) {
    Files::Path saves = YmGameUserData::gamePersistentDataPath();
    std::map<Files::Path, std::string> files;
    for (auto& file : Files::List(saves)) files[file] = Files::Read(file).value_or("");
    how.between = [&, then = std::move(how.between)] {
        for (auto& file : Files::List(saves)) Files::Remove(file);
        for (auto& [file, bytes] : files) std::ofstream(file, std::ios::binary) << bytes;
        if (then) then();
    };
    Start(how);
}
