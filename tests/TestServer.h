#pragma once
#include <functional>
#include <mutex>
#include <string>
#include <thread>
#include <vector>

// A web server on this machine for one test. `answer` gets the whole request and gives the whole answer, or nothing to hang up.
class TestServer {
public:
    using Answer = std::function<std::string(const std::string& request)>;
    explicit TestServer(Answer answer);
    ~TestServer();

    const std::string& Url() const { return m_Url; } // "http://127.0.0.1:12345"
    std::vector<std::string> Requests() const;
    static std::string Ok(const std::string& text, const std::string& status = "200 OK");

private:
    Answer m_Answer;
    std::string m_Url;
    int m_Socket;
    mutable std::mutex m_Mutex;
    std::vector<std::string> m_Requests;
    std::thread m_Thread;
    void Serve();
};
