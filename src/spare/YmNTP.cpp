/*
 * Gets the time with one UDP question and answer. GetNetworkTimeAsync runs the blocking Ask in the
 * background and turns its exceptions into a warning and an empty result, which GetNetworkTime
 * takes as the sign to try again. Since Ask fails by throwing, its socket and address list are
 * released by destructors.
 */
#include "spare/YmNTP.h"

#include "engine/core/Log.h"
#include "engine/files/Web.h"

#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>
#include <cerrno>
#include <system_error>

namespace {

struct Socket {
    int handle;
    ~Socket() { close(handle); }
};

// Must come right after the call it tests, because a later one may overwrite errno.
void Check(bool good) {
    if (!good) throw std::system_error(errno, std::generic_category());
}

// One exchange; "host" or "host:port".
DateTime Ask(std::string host) {
    std::string port = "123";
    // "time:124" gives the port "124" and the host "time"; the port is copied before the host is
    // cut.
    if (auto colon = host.find(':'); colon != host.npos) port = host.substr(colon + 1), host.resize(colon);
    if (host.empty()) throw std::runtime_error("no host is set");

    addrinfo wanted{}, *found = nullptr;
    // IPv4 only, to match the socket made below.
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_DGRAM;
    if (int error = getaddrinfo(host.c_str(), port.c_str(), &wanted, &found)) throw std::runtime_error(gai_strerror(error));
    std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> address(found, freeaddrinfo);

    Socket socket{::socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0)};
    Check(socket.handle >= 0);
    timeval patience{3, 0};
    // Without this limit a lost packet would block recv forever. After 3 s it returns -1, and
    // Check throws.
    setsockopt(socket.handle, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
    std::array<std::uint8_t, 48> packet{0x1B};                                 // version 3, from a client
    Check(connect(socket.handle, address->ai_addr, address->ai_addrlen) == 0); // takes answers of this server alone
    Check(send(socket.handle, packet.data(), packet.size(), 0) == 48);
    ssize_t size = recv(socket.handle, packet.data(), packet.size(), 0);
    Check(size >= 0);
    if (size < 48) throw std::runtime_error("the answer is too short");

    // Reads four bytes, the highest first: 0, 0, 1, 2 give 258.
    auto number = [&](int at) {
        std::uint64_t value = 0;
        for (int i = 0; i < 4; ++i) value = value << 8 | packet[at + i];
        return value;
    };
    // Whole seconds stand at byte 40 and the fraction, in parts of 2^32, at byte 44: 0x80000000 *
    // 1000 >> 32 is 500 ms. The products need the 64 bits of `number`.
    std::uint64_t milliseconds = number(40) * 1000 + (number(44) * 1000 >> 32); // since 1900
    return DateTime(1900, 1, 1, 0, 0, 0, DateTime::Zone::Utc) + TimeSpan{std::int64_t(milliseconds) * (TimeSpan::TicksASecond / 1000)};
}

} // namespace

Task<std::optional<DateTime>> YmNTP::GetNetworkTimeAsync() {
    try {
        // The host is looked up while the lambda is made, before the background work begins.
        co_return co_await InBackground([host = Web::Host("time")] { return Ask(host); });
    } catch (const std::exception& error) { Log::Warning("GetNetworkTime Error:{}", error.what()); }
    co_return std::nullopt;
}

Task<std::optional<DateTime>> YmNTP::GetNetworkTime(int retryCount) {
    // The first try isn't counted: a retryCount of 2 allows three requests, and 0 or less allows
    // one.
    auto time = co_await GetNetworkTimeAsync();
    while (!time && retryCount-- > 0) time = co_await GetNetworkTimeAsync();
    co_return time;
}
