/*
 * Checks the network time request against a UDP socket on this machine. The test puts the socket's
 * address into host.time, a thread answers two requests, and frames are stepped while the
 * coroutine waits. The first reply is too short, so the time must come from a second one.
 */
#include "spare/YmNTP.h"

#include "engine/files/Settings.h"
#include "engine/frame/Frame.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

TEST(YmNTP, ReadsTheServersClock) {
    int server = socket(AF_INET, SOCK_DGRAM, 0);
    sockaddr_in address{};
    socklen_t size = sizeof address;
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    ASSERT_EQ(bind(server, reinterpret_cast<sockaddr*>(&address), size), 0);
    getsockname(server, reinterpret_cast<sockaddr*>(&address), &size);
    Settings::Set("host.time", fmt::format("127.0.0.1:{}", ntohs(address.sin_port)));

    std::thread answers([server] {
        for (int i = 0; i < 2; ++i) { // the first answer is cut short
            std::uint8_t packet[48];
            sockaddr_in from{};
            socklen_t size = sizeof from;
            recvfrom(server, packet, sizeof packet, 0, reinterpret_cast<sockaddr*>(&from), &size);
            const std::uint8_t moment[] = {0xE3, 0xA8, 0x1E, 0x80, 0x80, 0, 0, 0}; // 3,819,445,888.5 s since 1900
            // Bytes 40 to 47 hold the transmit time: whole seconds, then a fraction, where
            // 0x80000000 of 2^32 is half a second. A reply of 20 bytes ends before them.
            std::copy(std::begin(moment), std::end(moment), packet + 40);
            sendto(server, packet, i == 0 ? 20 : 48, 0, reinterpret_cast<sockaddr*>(&from), size);
        }
    });
    std::optional<DateTime> time;
    Go([&]() -> Task<> { time = co_await YmNTP::GetNetworkTime(1); }).Forget();
    Frame::Steps(5);
    answers.join();
    close(server);
    ASSERT_TRUE(time);
    EXPECT_EQ(time->Text("yyyy-MM-dd HH:mm:ss.fff"), "2021-01-12 13:11:28.500");
}
