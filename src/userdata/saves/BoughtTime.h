#pragma once
#include "engine/frame/Time.h"

#include <optional>

// A period that the player has earned or bought, safe from wrong clocks and from whoever turns them.
// The server's clock and the phone's are each compared with themselves alone, in UTC. So they may differ, and neither the
// end of summer time nor a flight west looks like a clock that was turned back.
class BoughtTime {
public:
    static BoughtTime FromNow(std::int64_t seconds) { return FromLocal(seconds, 0); }
    // From stamps in local time, as the save holds them: the end, and when it was last seen.
    static BoughtTime FromLocal(std::int64_t left, std::int64_t sinceSeen);

    std::int64_t Left() const;               // seconds, below 0 when it is over
    bool Waits() const;                      // for the phone's clock, which was turned back and has no server beside it
    bool IsOver(std::int64_t seconds) const; // for so long. The phone's clock alone doesn't end what the server's has measured
    bool See();                              // now, while it runs. True: that is to be saved, once a minute and after a clock was set

    std::string ToText() const;
    static std::optional<BoughtTime> FromText(const std::string& text);

private:
    struct Stamp {
        std::int64_t end = 0, seen = 0; // seconds since 1970
    };
    Stamp m_Phone, m_Server;               // the server's is empty until its time is known
    double m_SeenAt = Time::RealSeconds(); // the server's stamp, in seconds since the game's start
};
