#pragma once
#include "engine/frame/DateTime.h"

// A moment that is compared later: when a life was lost, when the jar got its first diamond. In the main save.
//     const SavedStamp FirstDiamond("KEY_STORED_DIAMOND_TIMESTAMP");
//
// The key holds local time, in the form that it has always had. `utc.KEY` beside it tells its true age, whatever flight, end of
// summer time or wrong clock came between. Where they don't match, an older version has written the key, and it counts alone.
// For what happens once a day ask YmTimeSystem::WasToday.
class SavedStamp {
public:
    // Without a pattern it is a number of seconds since 1970, with one a text such as "yyyyMMddHHmmss".
    explicit SavedStamp(std::string key, const char* pattern = nullptr) : m_Key(std::move(key)), m_Pattern(pattern) {}

    bool IsSet() const { return !Stored().empty(); }
    std::int64_t Age() const;                  // in seconds; 0 when it isn't set, or lies ahead
    bool IsWithin(std::int64_t seconds) const; // it was set, and no longer ago; one that lies ahead wasn't
    DateTime Local() const;                    // as a clock would have shown it here

    void Set(std::int64_t age = 0) const;
    void Clear() const;
    bool Mend() const; // one that lies ahead of the server's clock becomes now. For whoever counts on from it, before counting.

private:
    std::string m_Key;
    const char* m_Pattern;

    std::string Companion() const { return "utc." + m_Key; }
    std::string Stored() const; // the key's value; empty when there is none
    std::int64_t SignedAge() const;
};
