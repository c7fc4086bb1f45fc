#include "engine/files/Web.h"

#include "engine/frame/Frame.h"
#include "TestServer.h"

#include <gtest/gtest.h>

namespace {

using Result = WebAnswer::Result;

WebAnswer WaitFor(Task<WebAnswer> task) {
    std::optional<WebAnswer> answer;
    Go([&]() -> Task<> { answer = co_await task; }).Forget();
    for (int i = 0; i < 10 && !answer; ++i) Frame::Step();
    return answer.value();
}

TEST(Web, TellsTheKindsOfErrorApart) {
    TestServer server([](const std::string& request) {
        if (request.starts_with("GET /good")) return TestServer::Ok("hello");
        if (request.starts_with("GET /packed"))
            return std::string("HTTP/1.1 200 OK\r\nContent-Encoding: gzip\r\nContent-Length: 5\r\n\r\nhello");
        if (request.starts_with("GET /silence")) std::this_thread::sleep_for(std::chrono::milliseconds(400));
        if (request.starts_with("GET /hang-up") || request.starts_with("GET /silence")) return std::string();
        return TestServer::Ok("gone fishing", "404 Not Found");
    });
    const struct {
        std::string url;
        Result result;
        int status;
        const char* text;
    } cases[] = {
        {server.Url() + "/good", Result::Success, 200, "hello"},
        {server.Url() + "/nothing", Result::ProtocolError, 404, "gone fishing"},
        {server.Url() + "/packed", Result::DataProcessingError, 200, ""},
        {server.Url() + "/hang-up", Result::ConnectionError, 0, ""},
        {server.Url() + "/silence", Result::ConnectionError, 0, ""},
        {"http://127.0.0.1:1/", Result::ConnectionError, 0, ""},
        {"/path/without/host", Result::ConnectionError, 0, ""},
        {"file:///etc/hostname", Result::ConnectionError, 0, ""},
    };
    for (auto& one : cases) {
        WebAnswer answer = WaitFor(Web::Get(one.url, {}, 0.2f));
        EXPECT_EQ(answer.result, one.result) << one.url << ": " << answer.error;
        EXPECT_EQ(answer.status, one.status) << one.url;
        EXPECT_EQ(answer.text, one.text) << one.url;
        EXPECT_EQ(answer.error.empty(), bool(answer)) << one.url;
    }
}

TEST(Web, PostsFormsWithHeaders) {
    TestServer server([](const std::string&) { return TestServer::Ok("{}"); });
    EXPECT_TRUE(
        WaitFor(Web::PostForm(server.Url() + "/log/add", {{"k", "a key"}, {"da", "{\"名\":1}"}}, {{"request", "application/json"}})));
    ASSERT_EQ(server.Requests().size(), 1u);
    std::string request = server.Requests()[0];
    for (const char* part : {"POST /log/add HTTP/1.1\r\n", "\r\nrequest: application/json\r\n", "multipart/form-data",
                             "name=\"k\"\r\n\r\na key\r\n", "name=\"da\"\r\n\r\n{\"名\":1}\r\n"})
        EXPECT_NE(request.find(part), request.npos) << part << " in " << request;
}

} // namespace
