#pragma once
#include "engine/core/Subscription.h"

#include <map>
#include <string>

// Watches while a bot plays, and logs an error when a button does nothing, or a popup opens over another without being asked for.
class Eye {
public:
    Eye();
    ~Eye();
    void Watch();       // after each start of the game
    void WatchPopups(); // the same without the buttons: a monkey has no right to an answer

private:
    int m_Listener;
    Subscription m_Tapped, m_Booked, m_EachFrame;
    bool m_Touched = false;            // since the last popup opened
    std::string m_Unasked;             // "A over B"
    std::map<std::string, int> m_Idle; // taps in a row, by what was tapped
    std::string m_Awaited;             // the last, until something changes
    std::size_t m_Before = 0;          // what was seen then
    int m_FramesLeft = 0;

    void Step();
    void Read(std::string_view line);
    void Settle(bool answered);
};
