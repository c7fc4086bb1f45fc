#pragma once
#include <cstdint>
#include <optional>
#include <string>

// A period that the player has earned or bought, safe from a phone whose clock is turned back.
// The server's clock and the phone's are each compared with themselves alone, in UTC. So they may differ, and neither the
// end of summer time nor a flight west looks like a clock that was turned back.
class BoughtTime {
public:
    static BoughtTime FromNow(std::int64_t seconds);
    // From stamps in local time, as the save holds them: the end, and when it was last seen.
    static BoughtTime FromLocal(std::int64_t left, std::int64_t sinceSeen);

    std::int64_t End();          // in UTC, since 1970
    std::int64_t Left();         // seconds, below 0 when it is over
    bool TurnedBack();           // the clock shows a time before it was last seen
    bool WaitsForServer() const; // which knows how long it lasts, and is silent now
    std::int64_t Unseen();       // seconds since it was last seen
    void See();                  // now
    bool PhoneWasSet();          // while the server answered: `See` keeps the period as long without it

    std::string ToText() const;
    static std::optional<BoughtTime> FromText(const std::string& text);

private:
    struct Stamp {
        std::int64_t end = 0, seen = 0; // seconds since 1970
    };
    Stamp m_Phone, m_Server;   // the server's is empty until its time is known
    std::int64_t m_Behind = 0; // the server's time when it was last seen, where that lies before `m_Server.seen`

    Stamp& Now(std::int64_t& now);
};
