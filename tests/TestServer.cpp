/*
 * Answers HTTP requests on the loopback address from a thread of its own, one client after
 * another. Each request is read whole and recorded, then handed to the test's function, whose text
 * goes back as it is. That function runs on the server's thread, so what it shares with the test
 * needs its own protection.
 */
#include "TestServer.h"

#include <fmt/format.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

TestServer::TestServer(Answer answer) : m_Answer(std::move(answer)), m_Socket(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0)) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    if (bind(m_Socket, reinterpret_cast<sockaddr*>(&address), size) != 0 || listen(m_Socket, 8) != 0)
        throw std::runtime_error("no port for a test server");
    // The port was left 0, which lets the system choose a free one; here it is read back for the
    // URL.
    getsockname(m_Socket, reinterpret_cast<sockaddr*>(&address), &size);
    m_Url = fmt::format("http://127.0.0.1:{}", ntohs(address.sin_port));
    m_Thread = std::thread([this] { Serve(); });
}

TestServer::~TestServer() {
    // The order matters: the thread must have ended before the socket is closed, or it could still
    // use the descriptor.
    shutdown(m_Socket, SHUT_RDWR); // ends `accept`
    m_Thread.join();
    close(m_Socket);
}

std::vector<std::string> TestServer::Requests() const {
    std::lock_guard lock(m_Mutex);
    return m_Requests;
}

std::string TestServer::Ok(const std::string& text, const std::string& status) {
    return fmt::format("HTTP/1.1 {}\r\nContent-Length: {}\r\nConnection: close\r\n\r\n{}", status, text.size(), text);
}

void TestServer::Serve() {
    for (int client; (client = accept(m_Socket, nullptr, nullptr)) >= 0; close(client)) {
        std::string request;
        char part[4096];
        for (std::size_t whole = std::string::npos; request.size() < whole;) {
            ssize_t size = recv(client, part, sizeof part, 0);
            if (size <= 0) break;
            request.append(part, std::size_t(size));
            if (std::size_t head = request.find("\r\n\r\n"); head != request.npos) {
                std::size_t length = request.find("Content-Length: ");
                // A head that ends at 80 with a length of 20 makes 80 + 4 + 20 = 104 bytes. The
                // length must stand before the head's end, so the same words in a body don't
                // count; without it there is no body.
                whole = head + 4 + (length < head ? std::stoul(request.substr(length + 16)) : 0);
            }
        }
        {
            // Released before the answer is made, so the test's function may call Requests itself.
            std::lock_guard lock(m_Mutex);
            m_Requests.push_back(request);
        }
        std::string answer = m_Answer(request);
        // The flag turns a client that has already gone into an error result instead of a signal
        // that ends the test program.
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
    }
}
