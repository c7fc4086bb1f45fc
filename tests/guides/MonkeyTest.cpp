// Random fingers. An error in the log and a dead end throw, with the line of the play that led there.
#include "guides/dev/monkey/Monkey.h"

#include "guides/Days.h"

namespace {

// The play outlives a failure, and so does the save that it starts from.
void LetLoose(int touches, int seed, const Files::Path& save) {
    const Files::Path kept = std::filesystem::temp_directory_path() / fmt::format("monkey-{}-{}", getpid(), seed);
    std::filesystem::create_directories(kept);
    std::filesystem::copy(save, kept / "save", std::filesystem::copy_options::recursive);
    Monkey(kept / "monkey.play", seed, kept / "save").Run(touches);
    Files::Remove(kept);
}

using MonkeyTest = Days;

TEST_F(MonkeyTest, ANewPlayerGoesOnAfterIt) { LetLoose(1500, 7, SaveAfter(0)); }

// A million in all. ./test --long runs the last tenth with sanitizers.
class LongMonkeyTest : public Days, public testing::WithParamInterface<int> {};
TEST_P(LongMonkeyTest, ThePlayerOfThatDayGoesOnAfterIt) { LetLoose(36'000, GetParam(), SaveAfter(GetParam())); }
INSTANTIATE_TEST_SUITE_P(, LongMonkeyTest, testing::Range(0, 25));

using LongSanitizedMonkeyTest = LongMonkeyTest;
TEST_P(LongSanitizedMonkeyTest, ThePlayerGoesOnAfterIt) { LetLoose(12'500, 100 + GetParam(), SaveAfter(GetParam())); }
INSTANTIATE_TEST_SUITE_P(, LongSanitizedMonkeyTest, testing::Range(0, 8));

} // namespace
