/*
 * Tests when the online parameters are fetched anew and when the text kept from an earlier answer
 * is given instead. The fixture joins a local server to a clock set by hand, and Start begins the
 * game again while the stored text stays. Load runs one request to its end and Requests tells
 * whether the server was asked at all.
 */
#include "foundation/web/YmOnlineParam.h"

#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "ExpectError.h"
#include "TestServer.h"

#include <gtest/gtest.h>

namespace {

class YmOnlineParamTest : public testing::Test {
protected:
    // It must stand before m_Server, whose handler reads it: members are built in this order and
    // destroyed in reverse.
    std::string m_Answer = TestServer::Ok(R"({"upgrade":1})");
    TestServer m_Server{[this](const std::string&) { return m_Answer; }};

    void SetUp() override {
        Settings::Set("host.params", m_Server.Url());
        Start();
        Time::SetClock(DateTime(2026, 5, 4, 21, 30, 0));
    }

    void Start() { // the game, anew
        ResetEngine();
        Time::UseFixedStart();
        YmOnlineParam::Instance().Init("a.game", YmOnlineParamChannel::国内);
    }
    std::optional<std::string> Load(std::string key = "upgrade", int version = 0) {
        // The odd first value tells a coroutine that never finished from one that gave nullopt.
        std::optional<std::string> text = "it never came";
        Go([&]() -> Task<> { text = co_await YmOnlineParam::Instance().OnLoadConfig(key, version); }).Forget();
        Frame::For(0.5f);
        return text;
    }
    std::size_t Requests() const { return m_Server.Requests().size(); }
};

TEST_F(YmOnlineParamTest, AsksOnceADayFromEightOn) {
    EXPECT_EQ(Load(), R"({"upgrade":1})");
    ASSERT_EQ(Requests(), 1u);
    EXPECT_TRUE(m_Server.Requests()[0].starts_with("GET /app/appid/a.game/0/upgrade.json "));

    m_Answer = TestServer::Ok(R"({"upgrade":2})");
    Start();
    Time::SetClock(DateTime(2026, 5, 5, 7, 59, 0));
    EXPECT_EQ(Load(), R"({"upgrade":1})") << "from the file";
    EXPECT_EQ(Requests(), 1u);

    Time::SetClock(DateTime(2026, 5, 5, 8, 0, 0));
    // A blank key asks for the file named after the game, and the version takes the place of the 0
    // in the path.
    EXPECT_EQ(Load(" ", 3), R"({"upgrade":2})");
    ASSERT_EQ(Requests(), 2u);
    EXPECT_TRUE(m_Server.Requests()[1].starts_with("GET /app/appid/3/a.game.json "));
}

TEST_F(YmOnlineParamTest, WithoutAHostItGivesWhatItHas) {
    Load();
    Settings::Set("host.params", "");
    Start();
    Time::SetClock(DateTime(2026, 6, 1));
    EXPECT_EQ(Load(), R"({"upgrade":1})") << "and logs no error";
}

TEST_F(YmOnlineParamTest, KeepsItsTextWhenTheAnswerIsBad) {
    const std::string bad[] = {TestServer::Ok("{}", "404 Not Found"), "", TestServer::Ok("<html>Welcome to our hotel</html>"),
                               TestServer::Ok(std::string(1 << 20, '[') + std::string(1 << 20, ']'))};
    for (auto& answer : bad) {
        ExpectError("OnlineParam Request Failed:");
        m_Answer = answer;
        EXPECT_EQ(Load(), "") << "on a first run";
    }
    m_Answer = TestServer::Ok("[1]");
    EXPECT_EQ(Load(), "[1]") << "a failure doesn't put off the next request";
    for (auto& answer : bad) {
        // A day later a request is due again, so each bad answer is really fetched and not passed
        // over.
        Time::Pass(86400);
        m_Answer = answer;
        EXPECT_EQ(Load(), "[1]");
    }
    // Four failures, one success and four more failures make nine.
    EXPECT_EQ(Requests(), 9u);

    YmOnlineParam::Instance().Init("", YmOnlineParamChannel::国内);
    EXPECT_EQ(Load(), std::nullopt);
}

} // namespace
