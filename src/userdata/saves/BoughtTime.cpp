#include "userdata/saves/BoughtTime.h"

#include "userdata/saves/Clocks.h"

BoughtTime BoughtTime::FromLocal(std::int64_t left, std::int64_t sinceSeen) {
    BoughtTime time;
    const auto [phone, server] = Clocks::Now();
    time.m_Phone = {phone + left, phone - sinceSeen};
    if (server) time.m_Server = {server + left, server - sinceSeen};
    return time;
}

std::int64_t BoughtTime::Left() const {
    const auto [phone, server] = Clocks::Now();
    if (!server || !m_Server.end) return m_Phone.end - std::max(phone, m_Phone.seen);
    // Nobody turns the server's clock. One that is behind was wrong, or is now: until it is as far again, only what the game runs counts.
    return m_Server.end - std::max(server, m_Server.seen + std::int64_t(Time::RealSeconds() - m_SeenAt));
}

bool BoughtTime::Waits() const {
    const auto [phone, server] = Clocks::Now();
    return !server && phone < m_Phone.seen - Clocks::Tolerance;
}

bool BoughtTime::IsOver(std::int64_t seconds) const { return Left() <= -seconds && (!m_Server.end || Clocks::Now().server); }

bool BoughtTime::See() {
    const auto [phone, server] = Clocks::Now();
    const std::int64_t left = Left();
    if (left <= 0 || Waits() || std::abs(phone - m_Phone.seen) < Clocks::Tolerance) return false;
    m_Phone = {phone + left, phone};
    if (!server) return true;
    if (!m_Server.end) m_Server.end = server + left;
    m_Server.seen = m_Server.end - left;
    m_SeenAt = Time::RealSeconds();
    return true;
}

std::string BoughtTime::ToText() const { return fmt::format("{} {} {} {}", m_Phone.end, m_Phone.seen, m_Server.end, m_Server.seen); }
std::optional<BoughtTime> BoughtTime::FromText(const std::string& text) {
    BoughtTime time;
    long long values[4];
    if (std::sscanf(text.c_str(), "%lld %lld %lld %lld", &values[0], &values[1], &values[2], &values[3]) != 4) return std::nullopt;
    time.m_Phone = {values[0], values[1]};
    time.m_Server = {values[2], values[3]};
    return time;
}
