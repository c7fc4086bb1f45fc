#pragma once
#include "engine/core/Subscription.h"

#include <cstdint>

// One frame of the game. Rooms and engine parts hang their steps into its phases.
class Frame {
public:
    enum class Phase {
        Input,   // touches, keys, window
        Answers, // of the phone's services, the web, workers
        Start,   // of new components
        Update,
        Tasks,      // due waits and routines
        Animations, // tweens and animators with their events
        LateUpdate,
        Layout,
        Draw,
        End,         // callbacks after drawing
        Destruction, // memory of what was destroyed
        Count
    };

    static void Step();             // one frame, as long as Time says
    static void Steps(int frames);  // for tests and headless runs
    static void For(float seconds); // as many stepped frames as that takes
    static int Run();               // live, until Quit; gives the exit code
    static void Quit(int code = 0); // ends Run after this frame, by the quit path
    static bool Quits();
    static std::int64_t Number(); // of the frame that runs

    static Subscription On(Phase phase, std::function<void()> step); // called in each frame, in order of joining
    static void AtEnd(std::function<void()> call);                   // once, after this frame is drawn
};

// What reaches the whole game from outside, for components by their hooks and for others here.
class Lifecycle {
public:
    static void Pause(bool paused);
    static void Focus(bool focused);
    static bool Paused();
    static Listeners<bool>& OnPause();
    static Listeners<bool>& OnFocus();
    static Listeners<>& OnQuit();
};

// Everything that a game left behind in the process goes: nodes, tasks, instances, services, the clock.
void ResetEngine();
