#include "config/game/AddressableAssetManager.h"
#include "engine/core/Random.h"
#include "engine/dev/Play.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Window.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/phone/LocalPhone.h"
#include "userdata/saves/YmSaveManager.h"

// Reads the file itself: what isn't there would be lost with the process.
static const PlayCommand expectSave("expect save", "FILE KEY VALUE [OR]", "a save file holds it, or \"none\"",
                                    [](Play&, const PlayWords& words) {
                                        auto bytes = Files::Read(YmGameUserData::gamePersistentDataPath() / (words[0] + ".ndb"));
                                        if (!bytes) Play::Fail("there is no such file");
                                        std::string found = "none";
                                        for (auto& entry : YmKVDataBase::FromBytes(std::move(*bytes))->ReadAllData())
                                            if (entry.key == words[1]) found = entry.value;
                                        if (!std::ranges::count(words.begin() + 2, words.end(), found)) Play::Fail("it holds " + found);
                                    });

static void StartAgain(Play& play, const Files::Path& folder, bool samePhone, const std::function<void()>& between = {}) {
    auto scripts = LocalPhone::Instance().Scripts();
    auto channel = YmGameConfigManager::Instance().Channel();
    DateTime now = Time::ClockUtc();
    auto screen = Screen::Size();
    ResetEngine();
    if (between) between();
    Time::SetClock(now);
    Random::Shared().Seed(1);
    Screen::SetSize(screen);
    Window::TakePart();
    Files::SetDataFolder(folder);
    Files::LockDataFolder();
    YmGameConfigManager::Instance().SetChannel(channel);
    if (samePhone)
        for (auto& [name, answer] : scripts) LocalPhone::Instance().Script(name, answer);
    YmSaveManager::StartGameServices();
    AddressableAssetManager::Instance().LoadTables().Forget();
    play.HearSounds();
    play.Step();
}

static const PlayCommand restart("restart", "[PHONE]", "starts the game again, or on another phone",
                                 [](Play& play, const PlayWords& words) {
                                     Files::Path folder = words.empty() ? Files::DataFolder() : Files::DataFolder() / words[0];
                                     if (!words.empty()) LocalPhone::Instance().AddPhone(folder);
                                     Frame::Quit();
                                     Frame::Run(); // its end alone
                                     StartAgain(play, folder, words.empty());
                                 });

static const PlayCommand restartBy("restart by", "PATH", "a tap on it ends the game, which is started again",
                                   [](Play& play, const PlayWords& words) {
                                       play.Touch(words[0]);
                                       play.WaitFor(Frame::Quits, 2);
                                       if (!Frame::Quits()) Play::Fail("the game goes on");
                                       Frame::Run();
                                       StartAgain(play, Files::Path(Files::DataFolder()), true);
                                   });

// The process lives on, so what the game still writes as it is taken apart is undone.
static const PlayCommand killGame("kill", "", "as restart, but nobody hears of the end", [](Play& play, const PlayWords&) {
    Files::Path folder = Files::DataFolder(), saves = YmGameUserData::gamePersistentDataPath();
    std::map<Files::Path, std::string> files;
    for (auto& file : Files::List(saves)) files[file] = Files::Read(file).value_or("");
    StartAgain(play, folder, true, [&] {
        for (auto& file : Files::List(saves)) Files::Remove(file);
        for (auto& [file, bytes] : files) std::ofstream(file, std::ios::binary) << bytes;
    });
});
