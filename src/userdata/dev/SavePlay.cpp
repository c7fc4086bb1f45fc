#include "engine/dev/Play.h"
#include "engine/frame/Frame.h"
#include "foundation/saves/YmGameUserData.h"
#include "foundation/saves/YmKVDataBase.h"
#include "platform/phone/LocalPhone.h"
#include "userdata/dev/Restart.h"

#include <fstream>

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

static const PlayCommand damageSave("save damage", "FILE HOW", "gone, cut, noise, a key or a byte's offset; `kill` comes next",
                                    [](Play&, const PlayWords& words) {
                                        const Files::Path file = YmGameUserData::gamePersistentDataPath() / (words[0] + ".ndb");
                                        auto bytes = Files::Read(file);
                                        if (!bytes) Play::Fail("there is no such file");
                                        if (words[1] == "gone") return void(Files::Remove(file));
                                        if (words[1] == "cut") bytes->pop_back();
                                        else if (words[1] == "noise") *bytes = std::string(5000, '?');
                                        else {
                                            const size_t key = bytes->find(char(words[1].size()) + words[1]); // after its length
                                            bytes->at(key < bytes->size() ? key : size_t(std::atoi(words[1].c_str()))) ^= char(0x55);
                                        }
                                        std::ofstream(file, std::ios::binary) << *bytes; // the open one, too
                                    });

static void GoOn(Play& play) {
    play.HearSounds();
    play.Step();
}

static const PlayCommand restart("restart", "[PHONE]", "starts the game again, or on another phone",
                                 [](Play& play, const PlayWords& words) {
                                     Files::Path folder = words.empty() ? Files::DataFolder() : Files::DataFolder() / words[0];
                                     if (!words.empty()) LocalPhone::Instance().AddPhone(folder);
                                     Restart::Quit();
                                     Restart::Start({.folder = folder, .samePhone = words.empty()});
                                     GoOn(play);
                                 });

static const PlayCommand restartFrom("restart from", "FOLDER", "on a copy of that data folder", [](Play& play, const PlayWords& words) {
    const Files::Path copy = Files::DataFolder() / "copy";
    Restart::Quit();
    std::filesystem::copy(words[0], copy, std::filesystem::copy_options::recursive);
    Restart::Start({.folder = copy});
    GoOn(play);
});

static const PlayCommand restartBy("restart by", "PATH", "a tap on it ends the game, which is started again",
                                   [](Play& play, const PlayWords& words) {
                                       play.Touch(words[0]);
                                       play.WaitFor(Frame::Quits, 2);
                                       if (!Frame::Quits()) Play::Fail("the game goes on");
                                       Frame::Run();
                                       Restart::Start({});
                                       GoOn(play);
                                   });

static const PlayCommand killGame("kill", "", "as restart, but nobody hears of the end", [](Play& play, const PlayWords&) {
    Restart::Kill({});
    GoOn(play);
});
