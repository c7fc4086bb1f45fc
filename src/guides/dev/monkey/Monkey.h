#pragma once
#include "engine/core/Random.h"
#include "engine/dev/Play.h"
#include "guides/dev/player/Eye.h"

#include <glm/vec2.hpp>

// Random fingers on a bad day. All that it does is a line of a play, which it writes as it goes: that play repeats it.
//     Monkey("/tmp/monkey.play", 7).Run(20000);
class Monkey {
public:
    Monkey(const std::filesystem::path& play, int seed, const std::filesystem::path& save = {}); // it plays on a copy of that data folder
    void Run(int touches); // throws at an error in the log, or where the player bot finds no way on
    int ThingsTouched() const { return int(m_Touched.size()); }

private:
    struct Whim {
        int weight;
        void (Monkey::*does)();
    };
    struct Target {
        const Node* node;
        glm::vec2 point;
    };
    static const Whim Whims[];

    Play m_Play;
    Eye m_Eye;                         // no popup may open over another without a touch
    Random m_Dice;                     // of its own: the game's chances must be the same when the play is repeated
    bool m_Poor = m_Dice.Chance(0.5f); // who may buy is soon short of nothing
    int m_Touches = 0;
    std::map<std::string, int> m_Touched; // how often, by path

    void Say(const std::string& line);
    std::vector<Target> Targets();
    std::string Aim();
    std::string Anywhere();

    void Tap();
    void TapWithTwo();
    void Drum();
    void Drag();
    void RestThumb();
    void PressBack();
    void Type();
    void Linger();
    void StayAway();
    void TurnClock();
    void Resize();
    void UpsetPhone();
    void HealPhone();
    void StartAgain();
    void HandOver();
};
