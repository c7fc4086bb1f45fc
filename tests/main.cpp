#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/draw/Window.h"
#include "engine/files/Files.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"

namespace {

// Each test finds an engine as if just started, on the stepped clock, with a data folder of its own. It leaves no object held, and no error
// goes by unseen.
class Surroundings final : public testing::EmptyTestEventListener {
public:
    Surroundings() {
        Log::Listen([this](Log::Level level, std::string_view text) {
            if (level == Log::Level::Error) Take(text);
        });
    }
    void Expect(std::string_view part, bool came) {
        std::lock_guard lock(m_Mutex);
        m_Expected.push_back({std::string(part), came});
    }

private:
    struct Expected {
        std::string part;
        bool came = false;
    };

    std::mutex m_Mutex; // workers log too
    std::vector<Expected> m_Expected;

    // Long tests differ too much to be dealt out: of several processes, the first that comes to one takes it.
    static void SkipIfTaken(const testing::TestInfo& test) {
        const char* folder = std::getenv("TAKEN_TESTS");
        const auto name = std::hash<std::string>()(fmt::format("{}.{}", test.test_suite_name(), test.name()));
        if (folder && !std::filesystem::create_directories(Files::Path(folder) / std::to_string(name))) GTEST_SKIP();
    }
    void OnTestStart(const testing::TestInfo& test) override {
        SkipIfTaken(test);
        setenv("LC_ALL", "C", 1); // English, whatever this machine speaks
        Files::UseEmptyDataFolder();
        Time::UseFixedStart();
    }
    void OnTestEnd(const testing::TestInfo&) override {
        ResetEngine();
        for (auto& held : Object::Held()) ADD_FAILURE() << "still held: " << held;
        if (Object::Held().empty()) Window::Close(); // or the next tests would draw the ground behind each popup
        std::lock_guard lock(m_Mutex);
        for (auto& expected : m_Expected)
            if (!expected.came) ADD_FAILURE() << "this error was announced and never logged: " << expected.part;
        m_Expected.clear();
    }
    void Take(std::string_view text) {
        std::lock_guard lock(m_Mutex);
        bool known = false;
        for (auto& expected : m_Expected)
            if (text.find(expected.part) != text.npos) known = expected.came = true;
        if (!known) ADD_FAILURE() << "error in the log: " << text;
    }
};
Surroundings* surroundings;

} // namespace

void ExpectError(std::string_view part) { surroundings->Expect(part, false); }
void AllowError(std::string_view part) { surroundings->Expect(part, true); }

int main(int argc, char** argv) {
    setenv("SDL_RENDER_DRIVER", "software", 0); // the others leak at exit, where the leak check can't tell from what
    testing::InitGoogleTest(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(surroundings = new Surroundings); // gtest deletes it
    return RUN_ALL_TESTS();
}
