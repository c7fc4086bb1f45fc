#include "userdata/saves/BoughtTime.h"

#include "userdata/saves/Clocks.h"

BoughtTime BoughtTime::FromLocal(std::int64_t left, std::int64_t sinceSeen) {
    BoughtTime time;
    const auto [phone, server] = Clocks::Now();
    time.m_Phone = {phone + left, phone - sinceSeen};
    if (server) time.m_Server = {server + left, server - sinceSeen};
    return time;
}
BoughtTime BoughtTime::FromNow(std::int64_t seconds) { return FromLocal(seconds, 0); }

BoughtTime::Stamp& BoughtTime::Now(std::int64_t& now) {
    const auto [phone, server] = Clocks::Now();
    now = server ? server : phone;
    if (!server) return m_Phone;
    // Known for the first time. A phone that was turned back meanwhile adds nothing to what was left.
    if (!m_Server.end) m_Server = {server + m_Phone.end - std::max(phone, m_Phone.seen), server};
    // Nobody turns the server's clock: it was wrong when last seen, or is now. What was left then runs on until that moment has come.
    const bool behind = server < m_Server.seen - Clocks::Tolerance;
    if (!behind) m_Behind = 0;
    else if (!m_Behind || server < m_Behind) m_Behind = server;
    if (behind) now = m_Server.seen + server - m_Behind;
    return m_Server;
}

std::int64_t BoughtTime::End() {
    const auto [phone, server] = Clocks::Now();
    return (server ? server : phone) + Left();
}
std::int64_t BoughtTime::Left() {
    std::int64_t now = 0;
    Stamp& stamp = Now(now);
    return stamp.end - now;
}
bool BoughtTime::TurnedBack() {
    std::int64_t now = 0;
    Stamp& stamp = Now(now);
    return now < stamp.seen - Clocks::Tolerance;
}
bool BoughtTime::WaitsForServer() const { return m_Server.end && !Clocks::Now().server; }
std::int64_t BoughtTime::Unseen() {
    std::int64_t now = 0;
    Stamp& stamp = Now(now);
    return now - stamp.seen;
}
void BoughtTime::See() {
    std::int64_t now = 0;
    const auto [phone, server] = Clocks::Now();
    Stamp& stamp = Now(now);
    stamp.seen = std::max(stamp.seen, now);
    if (m_Behind && server) m_Behind = server;
    if (&stamp == &m_Server) m_Phone = {phone + stamp.end - now, phone}; // its clock may have been set since
}
bool BoughtTime::PhoneWasSet() { return std::abs(Left() - (m_Phone.end - Clocks::Now().phone)) > Clocks::Tolerance; }

std::string BoughtTime::ToText() const {
    return fmt::format("{} {} {} {} {}", m_Phone.end, m_Phone.seen, m_Server.end, m_Server.seen, m_Behind);
}
std::optional<BoughtTime> BoughtTime::FromText(const std::string& text) {
    BoughtTime time;
    long long values[5] = {}; // an older version has written four
    if (std::sscanf(text.c_str(), "%lld %lld %lld %lld %lld", &values[0], &values[1], &values[2], &values[3], &values[4]) < 4)
        return std::nullopt;
    time.m_Phone = {values[0], values[1]};
    time.m_Server = {values[2], values[3]};
    time.m_Behind = values[4];
    return time;
}
