#pragma once
#include "engine/sound/AudioSource.h"

#include <map>

// Listens while a bot plays, and logs an error when the game breaks a rule of its sound: each tap is heard, a kitchen and a map
// each have their music, and no tune plays over another or begins twice.
class Ear {
public:
    void Listen(); // after each start of the game
    void Step();   // after each frame

private:
    Subscription m_Heard, m_Tapped;
    std::map<std::string, int> m_Unheard; // taps in a row, by the name of what was tapped
    std::string m_Awaited;                // the name of the last, until something sounds
    double m_TappedAt = 0;
    std::string m_Tune; // the last that began
    double m_TuneBegan = 0;

    void Hear(const AudioClip& clip);
    void Feel(const Node& tapped);
};
