/*
 * Sends warnings through the log and reads at a local server what the reporter posts. The one test
 * walks through its states in order: off, on, waiting after a failed post, stopped. Each stage
 * builds on the request count that the one before has left.
 */
#include "spare/YmLogReport.h"

#include "engine/core/Log.h"
#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"
#include "TestServer.h"

#include <gtest/gtest.h>

TEST(YmLogReport, SendsBatchesAndWaitsAfterAFailure) {
    std::string answer = TestServer::Ok("{}");
    // The handler reads answer by reference, so assigning to it further down changes the next
    // reply.
    TestServer server([&](const std::string&) { return answer; });
    Settings::Set("host.log", server.Url());
    auto count = [](const std::string& text, std::string_view part) {
        int found = 0;
        for (std::size_t at = 0; (at = text.find(part, at)) != text.npos; ++at) ++found;
        return found;
    };

    auto& report = YmLogReport::Init("key", "tag", 7, 8, false);
    Log::Warning("nobody asked");
    Frame::For(6);
    EXPECT_TRUE(server.Requests().empty()) << "it is off";

    report.Enable = true;
    Log::Info("plain lines stay here");
    for (int i = 0; i < 130; ++i) Log::Warning("number {}", i);
    Frame::For(11.5f);
    ASSERT_EQ(server.Requests().size(), 2u);
    std::string first = server.Requests()[0], second = server.Requests()[1];
    EXPECT_EQ(count(first, "\"t\":2"), 100);
    EXPECT_EQ(count(second, "\"t\":2"), 30);
    EXPECT_LT(first.find("number 0\""), first.find("number 99\""));
    EXPECT_EQ(first.find("plain"), first.npos);

    answer = TestServer::Ok("full", "503 Service Unavailable");
    Log::Warning("lost");
    Frame::For(50);
    EXPECT_EQ(server.Requests().size(), 3u);
    Frame::For(20);
    EXPECT_EQ(server.Requests().size(), 4u) << "a minute later, with the report of the failure";
    EXPECT_NE(first.find("Desktop_"), first.npos);

    Frame::For(6); // that failure's report is packed too
    report.Stop();
    // The server is well again and 130 seconds outlast the wait after a failure, so it is Stop
    // that keeps the line back.
    answer = TestServer::Ok("{}");
    Log::Warning("too late");
    Frame::For(130);
    for (auto& request : server.Requests()) EXPECT_EQ(request.find("too late"), request.npos);
}
