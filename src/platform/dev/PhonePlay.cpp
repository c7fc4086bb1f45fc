// What plays say to the phone and its clock.
#include "engine/dev/Play.h"
#include "engine/files/Json.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "foundation/tables/YmGameConfigManager.h"
#include "platform/clock/YmTimeSystem.h"
#include "platform/phone/LocalPhone.h"

#include <nlohmann/json.hpp>

namespace {

// "+2h", "-90m", "3d", "20s"
TimeSpan Span(const std::string& word) {
    // The last character is the unit, so the word must not be empty.
    constexpr std::pair<char, int> units[] = {{'s', 1}, {'m', 60}, {'h', 3600}, {'d', 86400}};
    auto unit = std::ranges::find(units, word.back(), &std::pair<char, int>::first);
    if (unit == std::end(units)) Play::Fail("\"" + word + "\" is no time such as +2h");
    // Cuts off the unit and a leading plus but keeps a minus: "+2h" leaves 2 and gives 7200
    // seconds, "-90m" leaves -90 and gives -5400.
    return TimeSpan::Seconds(Play::Number(word.substr(word[0] == '+', word.size() - 1 - (word[0] == '+'))) * float(unit->second));
}

std::string Rest(const PlayWords& words, size_t from) {
    // Joins the words from an index on with single spaces; past the end the text is empty.
    std::string text;
    for (size_t i = from; i < words.size(); ++i) text += (i > from ? " " : "") + words[i];
    return text;
}

LocalPhone::Arguments Values(const PlayWords& words, size_t from, size_t to) {
    LocalPhone::Arguments values;
    for (size_t i = from; i < to; ++i) {
        // At most nine digits count as a number, since 999999999 still fits 32 bits. Longer ones,
        // and those with a sign or a point, go as text.
        bool number = !words[i].empty() && words[i].size() < 10 && words[i].find_first_not_of("0123456789") == std::string::npos;
        values.push_back(number ? PhoneValue(std::int32_t(Play::Number(words[i]))) : PhoneValue(words[i]));
    }
    return values;
}

// The words after the request are joined again, so "ok after 3" reaches the script as one answer
// even without quotes.
const PlayCommand phone("phone", "REQUEST ANSWER", "how it answers from now on: ok, fail, never, a text, \"ok after 3\"",
                        [](Play&, const PlayWords& words) { LocalPhone::Instance().Script(words[0], Rest(words, 1)); });

const PlayCommand call("phone call", "METHOD [VALUE]", "what the game could ask of it", [](Play& play, const PlayWords& words) {
    LocalPhone::Instance().Ask(LocalPhone::MainClass, words[0], Values(words, 1, words.size()));
    // The answer itself is dropped here; two frames pass before the play goes on.
    play.Step();
    play.Step();
});

const PlayCommand expectPhone("expect phone", "METHOD [VALUE] TEXT", "what it answers to that", [](Play&, const PlayWords& words) {
    // The last word is the expected text and not an argument, so with two words the method is
    // asked without values.
    std::string answer = TextOf(LocalPhone::Instance().Ask(LocalPhone::MainClass, words[0], Values(words, 1, words.size() - 1)));
    if (answer != words.back()) Play::Fail("it answers \"" + answer + "\"");
});

const PlayCommand expectAnswer("expect answer", "MESSAGE", "it has sent this message", [](Play&, const PlayWords& words) {
    // Looks through all recorded calls for exactly this method name, whatever its arguments.
    if (!std::ranges::count(LocalPhone::Instance().Calls(), words[0], &LocalPhone::Call::method)) Play::Fail("it hasn't");
});

const PlayCommand expectReminder(
    "expect reminder", "ID TIME", "the phone will ring at \"2026-05-05 18:00\", or \"never\"", [](Play&, const PlayWords& words) {
        // Stays "never" if no reminder has the id; if several have it, the last one counts.
        std::string time = "never";
        for (auto& reminder : LocalPhone::Instance().Notifications())
            if (reminder.id == words[0]) // a second may be lost to whole seconds
                time = DateTime::Parse(reminder.time, "yyyy-MM-dd HH:mm:ss")->AddSeconds(1).Text("yyyy-MM-dd HH:mm");
        // Compared to the minute after the added second, so 17:59:59 passes as 18:00. The date and
        // time have to come as one word.
        if (time != words[1]) Play::Fail("it rings " + time);
    });

const PlayCommand channel("channel", "NAME", "the store that the game was built for, such as Ym_IOS", [](Play&, const PlayWords& words) {
    auto channel = ParseEnum<StoreChannel>(words[0]);
    if (!channel) Play::Fail("no channel \"" + words[0] + "\"");
    YmGameConfigManager::Instance().SetChannel(*channel);
});

const PlayCommand put("put", "NAME FILE", "lays a text of tests/plays/files into the data folder", [](Play&, const PlayWords& words) {
    // Read from the working directory, under the second word; the first word names the copy in the
    // data folder.
    auto text = Files::Read(Files::Path("tests/plays/files") / words[1]);
    if (!text || !Files::Replace(Files::DataFolder() / words[0], *text)) Play::Fail("it can't be copied");
});

// The phone was told of an event by any of its services; its parameters are those given, or have more.
const PlayCommand expectEvent("expect event", "NAME [KEY=VALUE]", "analytics were told", [](Play&, const PlayWords& words) {
    std::string told;
    for (auto& call : LocalPhone::Instance().Calls()) {
        // The name must be the first argument, and the method's own name must contain "Event" with
        // a capital letter. Other calls aren't listed in the failure either.
        if (call.arguments.empty() || TextOf(call.arguments[0]) != words[0] || call.method.find("Event") == std::string::npos) continue;
        std::string text = call.arguments.size() > 1 ? TextOf(call.arguments[1]) : "{}";
        // Exceptions are off, so a text that isn't JSON has no keys: it fails every KEY=VALUE but
        // still fits a name given alone.
        Json json = Json::parse(text, nullptr, false);
        bool fits = std::all_of(words.begin() + 1, words.end(), [&](const std::string& word) {
            size_t equals = word.find('=');
            auto found = json.find(word.substr(0, equals));
            if (equals == word.npos || found == json.end()) return false;
            // Strings are compared without their quotes and other values as JSON writes them, so
            // level=3 fits both 3 and "3".
            return (found->is_string() ? found->get<std::string>() : found->dump()) == word.substr(equals + 1);
        });
        // One fitting call is enough; the parameters of the others are gathered for the failure
        // message.
        if (fits) return;
        told += "\n    " + text;
    }
    Play::Fail(told.empty() ? "there was no such event" : "it was told" + told);
});

const PlayCommand clockCommand("clock", "+2h", "the game is away for so long, or until 2026-12-24 08:00",
                               [](Play& play, const PlayWords& words) {
                                   TimeSpan away;
                                   // Two words are a date and a time, one word is a span.
                                   if (words.size() > 1) {
                                       auto date = DateTime::Parse(words[0] + " " + words[1], "yyyy-MM-dd HH:mm");
                                       if (!date) Play::Fail("\"" + Rest(words, 0) + "\" is no date such as 2026-12-24 08:00");
                                       // Negative for a date that has passed, which decides how
                                       // the clock is moved below.
                                       away = *date - Time::Clock();
                                   } else {
                                       away = Span(words[0]);
                                   }
                                   // The clock moves between pause and resume, so the game meets
                                   // the new time as it returns, and then gets three frames to act
                                   // on it.
                                   Lifecycle::Pause(true);
                                   if (away.ticks > 0) Time::Pass(away.TotalSeconds());
                                   else Time::SetClock(Time::ClockUtc() + away); // back to an earlier date: everybody's clock
                                   Lifecycle::Pause(false);
                                   for (int i = 0; i < 3; ++i) play.Step();
                               });

const PlayCommand clockDevice("clock device", "-1h", "the player sets the phone's own clock", [](Play& play, const PlayWords& words) {
    LocalPhone::Instance().TurnClock(Span(words[0]));
    play.Step();
});

const PlayCommand zone("zone", "Europe/Berlin", "the phone's time zone, as after a flight", [](Play& play, const PlayWords& words) {
    Time::SetZone(words[0].c_str());
    play.Step();
});

const PlayCommand expectClock("expect clock", "HH:MM", "the game's time", [](Play&, const PlayWords& words) {
    // Seconds are left out, so the check holds for the whole minute.
    std::string now = YmTimeSystem::GetCurrentDateTime().Text("HH:mm");
    if (now != words[0]) Play::Fail("it is " + now);
});

// Every count-down opened here writes to it. Update goes from the oldest to the newest, so the
// newest has the last word while it runs.
std::int64_t countdownLeft; // of the latest one
const PlayCommand openCountdown("countdown", "3h", "opens a count-down", [](Play&, const PlayWords& words) {
    // Cut to whole seconds. Opening calls the step at once, so the value can be checked before a
    // frame has passed.
    auto seconds = std::int64_t(Span(words[0]).TotalSeconds());
    YmTimeSystem::Instance().OpenCountdown(seconds, nullptr, [](std::int64_t left) { countdownLeft = left; });
});
const PlayCommand expectCountdown("expect countdown", "HH:MM", "hours and minutes left, seconds aside", [](Play&, const PlayWords& words) {
    // Rounded up to full minutes: 10799 seconds left still read 03:00, and 10740 read 02:59.
    std::string left = fmt::format("{:02}:{:02}", (countdownLeft + 59) / 3600, (countdownLeft + 59) / 60 % 60);
    if (left != words[0]) Play::Fail(left + " are left");
});

} // namespace
