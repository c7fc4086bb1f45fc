/*
 * Breaks one value at a time in the game's tables and expects the check to tell that very fault.
 * Each case names a table, a piece of its text, the broken replacement and words from the message.
 * The changed text is put into a Check under the table's key before the check runs.
 */
#include "check/Check.h"
#include "Game.h"

namespace {

using SeasonCheckTest = Game;

TEST_F(SeasonCheckTest, BrokenTablesAreTold) {
    const struct {
        std::string table, sound, broken, told;
    } cases[] = {
        {"DecorationConfig", R"("costStar": 3)", R"("costStar": 2)", "cost 19 stars"},
        {"DecorationConfig", R"("ref_decorationId": 501)", R"("ref_decorationId": 601)", "no sign would ever offer it"},
        {"DecorationConfig", R"("sailor")", R"("keeper")", "can't be told from barkeeper"},
        {"SeasonActivityRewardConfig", R"("score": 9)", R"("score": 5)", "above that of the box before"},
        {"PopupWindows", "2,4,6", "1,4,6", "another season runs on these days"},
        {"PopupWindows", R"(1400026, "months": "2,)", R"(1400026, "months": ")", "a pack has the days of its season"},
        {"PopupDataConfig", R"(3003, "FloatPriority": 200)", R"(3002, "FloatPriority": 200)", "a season stands at the bottom"},
        {"DecorationConfig", R"("id": 600)", R"("id": 700)", "a mess is its spot's number"},
        {"SeasonActivityRewardConfig", R"("score": 20)", R"("score": 25)", "it has no endless level"},
    };
    for (const auto& [table, sound, broken, told] : cases) {
        // Each case has its own Check, so the broken values don't add up.
        Check check;
        const std::string key = "Assets/Kitchen/CD/Assets/" + table + ".asset";
        std::string text = *check.Text(key);
        // The sound text must occur in the table. If it doesn't, find returns npos and replace
        // throws, so a case that has gone stale can't pass unnoticed.
        check.Put(key, text.replace(text.find(sound), sound.size(), broken));
        auto tells = [&](const Check::Fault& fault) { return fault.text.find(told) != std::string::npos; };
        check.Run([&] { return std::ranges::any_of(check.Faults(), tells); });
        // Other faults that the same change causes are ignored; one message with the expected
        // words is enough.
        EXPECT_TRUE(std::ranges::any_of(check.Faults(), tells)) << told;
    }
}

} // namespace
