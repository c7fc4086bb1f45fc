#pragma once
#include "engine/core/Log.h"
#include "engine/core/Subscription.h"

#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <vector>

class Node;
struct PlayCommand;
using PlayWords = std::vector<std::string>; // what stands behind a command

// A script that plays the game as a person would, one command a line (tests/plays/*.play; docs/plays.md lists them).
// It always runs on the stepped clock: in a window at normal speed, without one as fast as it can, with the same log.
class Play {
public:
    explicit Play(std::filesystem::path file); // throws when it can't be read or a line isn't understood
    ~Play();
    void Run();                              // throws with what went wrong
    void Improvise(const std::string& text); // adds a line to the file, and runs it
    static int Run(const std::string& file); // prints that, and gives the exit code

    static Play* Running(); // none outside a play

    // ---- for commands
    template <class T>
    T& Keep() { // what they remember through restarts of the game, until the play ends
        std::shared_ptr<void>& kept = m_Kept[typeid(T)];
        if (!kept) kept = std::make_shared<T>();
        return *static_cast<T*>(kept.get());
    }
    [[noreturn]] static void Fail(std::string text) { throw std::runtime_error(std::move(text)); }
    static float Number(const std::string& word);
    static bool Shoot(const std::string& file); // a picture of the screen, unless none are wanted; false when it can't be written
    void HearSounds();                          // from now on; again after a reset of the engine
    void Step();                                // a frame; fails when the log took an error that the play doesn't expect
    void Wait(float seconds);                   // of game time
    bool WaitFor(const std::function<bool()>& condition, float seconds); // false when they are over

    Node* Find(std::string_view path) const;                  // the active node whose path ends so, the topmost first; none
    Node* Get(std::string_view path) const;                   // fails when there is none
    void Touch(std::string_view path, float seconds = 0.08f); // a finger on the middle of its visible part

    bool SawError(std::string_view part) const;
    const std::vector<std::string>& Sounds() const { return m_Sounds; } // since the last questions
    bool Heard(std::string_view sound);                                 // since the last question for it
    std::vector<std::string> ExpectedErrors() const;                    // parts of errors that don't fail it

private:
    struct Line {
        int number;
        std::string text;
        const PlayCommand* command;
        PlayWords words;
    };
    std::filesystem::path m_File;
    std::vector<Line> m_Lines;
    int m_LineCount = 0;
    std::vector<std::string> m_Log, m_Errors; // the last lines, and all errors
    std::string m_Unexpected;                 // the first error that fails it
    std::vector<std::string> m_Sounds;
    int m_Listener;
    Subscription m_Sound;
    std::map<std::type_index, std::shared_ptr<void>> m_Kept;

    static std::optional<Line> Read(int number, const std::string& text); // none for a remark; throws
    void Run(const Line& line);
    void Listen(Log::Level level, std::string_view text);
};

// Something that plays can say. Each room registers its own:
//     static const PlayCommand clock("clock", "+2h", "the game is away for so long", [](Play&, const PlayWords& words) { ... });
struct PlayCommand {
    std::string_view name;  // "tap", or two words: "expect text"
    std::string_view words; // "PATH [SECONDS]"
    std::string_view help;
    void (*run)(Play& play, const PlayWords& words);

    PlayCommand(std::string_view name, std::string_view words, std::string_view help, void (*run)(Play&, const PlayWords&));
};

// Where `open` leads, beside the gallery's pages: open 1-1-5, open map. `open` gives false for what it doesn't know.
//     static const PlayPlace levels([](Play& play, const PlayWords& words) { ... return true; });
struct PlayPlace {
    bool (*open)(Play& play, const PlayWords& words);

    explicit PlayPlace(bool (*open)(Play&, const PlayWords&));
};
