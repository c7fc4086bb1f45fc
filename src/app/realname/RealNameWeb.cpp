/*
 * Asks one service whether a name and an identity number belong together, and another for the
 * present time. Each request can be answered by a script of LocalPhone, and such an answer goes
 * through the same checks and the same parsing as a real one. Failures come back as values: a
 * negative code from CheckUserValid, an empty optional from AskTime.
 */
#include "app/realname/RealNameWeb.h"

#include "engine/core/Log.h"
#include "engine/files/Json.h"
#include "engine/files/Web.h"
#include "platform/phone/LocalPhone.h"
#include "userdata/player/GUserData.h"

#include <nlohmann/json.hpp>

namespace {

constexpr int TimeoutMilliseconds = 10'000; // the web's own

// A silent script waits the full 10000 ms and then fails like a lost connection. Others wait their
// own seconds plus 1 ms, so 0.5 gives 501 ms.
Task<WebAnswer> StandIn(LocalPhone::Scripted script, std::string body) {
    co_await Milliseconds(script.outcome == LocalPhone::Outcome::Silent ? TimeoutMilliseconds : 1 + int(script.seconds * 1000));
    if (script.outcome != LocalPhone::Outcome::Ok) co_return WebAnswer{WebAnswer::Result::ConnectionError, 0, "", "no network"};
    co_return WebAnswer{.status = 200, .text = std::move(body)};
}

// Of {"rd": {name: number}}.
std::optional<std::int64_t> NumberOf(const Json& answer, const char* name) {
    // The keys are tested first, because reading a missing key of a const Json is undefined. A
    // number in quotes or with a fraction counts as missing.
    if (!answer.contains("rd") || !answer["rd"].contains(name) || !answer["rd"][name].is_number_integer()) return std::nullopt;
    return answer["rd"][name].get<std::int64_t>();
}

} // namespace

Task<int> RealNameWeb::CheckUserValid(std::string appid, std::string uid, std::string uname) {
    WebAnswer answer;
    if (auto script = LocalPhone::Instance().ScriptOf("verify"); script.given) {
        // Doubled braces stand for single ones, so a script without a text answers {"rd": {"st":
        // 3}}.
        answer = co_await StandIn(script, fmt::format(R"({{"rd": {{"st": {}}}}})", script.text.empty() ? "3" : script.text));
    } else {
        const std::string host = Web::Host("realname");
        if (!host.starts_with("https://")) co_return NoNetwork; // name and number never travel in the clear
        Web::Pairs form = {{"appid", appid}, {"uid", uid}, {"uname", uname}, {"guid", GUserData::Instance().GetGUID()}};
        Web::Pairs headers = {{"request", "application/json"}, {"cache-control", "no-cache"}};
        answer = co_await Web::PostForm(host + "/nppa/verify", std::move(form), std::move(headers));
    }
    if (!answer) co_return NoNetwork;
    // With false as its last argument, parse reports bad text by a discarded value instead of an
    // exception.
    const Json json = Json::parse(answer.text, nullptr, false);
    if (json.is_discarded()) Log::Error("the real-name service's answer is no JSON"); // not quoted: it may repeat the name
    // Both failures are negative, and YmAgeSDK::Verify takes a negative status as network trouble
    // that leaves the player's record alone.
    co_return json.is_discarded() ? Unreadable : int(NumberOf(json, "st").value_or(NoStatus));
}

Task<std::optional<DateTime>> RealNameWeb::AskTime() {
    WebAnswer answer;
    auto& phone = LocalPhone::Instance();
    if (auto script = phone.ScriptOf("nettime"); script.given) {
        // The script's seconds are also its delay, so the time is moved ahead by about as long as
        // the answer takes to arrive.
        const auto then = std::int64_t((phone.ServerTime().ToUnix() + script.seconds) * 1000);
        answer = co_await StandIn(script, fmt::format(R"({{"rd": {{"ts": {}, "suc": 0}}}})", then));
    } else {
        answer = co_await Web::Get(Web::Host("nettime") + "/timer/now");
    }
    if (!answer) {
        Log::Error("同步时间出错！Exception:{}", answer.error);
        co_return std::nullopt;
    }
    constexpr std::int64_t Year9000 = 221'845'392'000'000;
    const Json json = Json::parse(answer.text, nullptr, false);
    const std::int64_t milliseconds = NumberOf(json, "ts").value_or(0);
    // A missing "ts" becomes 0 and is refused, but a missing "suc" becomes 0 and passes. The upper
    // bound is tested before the value is turned into a date.
    if (milliseconds <= 0 || milliseconds > Year9000 || NumberOf(json, "suc").value_or(0) != 0) co_return std::nullopt;
    co_return DateTime::FromUnix(double(milliseconds) / 1000).ToLocal();
}
