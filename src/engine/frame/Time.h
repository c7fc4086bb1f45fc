#pragma once
#include "engine/frame/DateTime.h"

#include <cstdint>

// The one clock, from which every notion of time comes. It runs live or is stepped by a test or a play.
class Time {
public:
    static constexpr float FixedStep = 1 / 60.f;

    static float Delta(); // seconds of this frame, scaled
    static float UnscaledDelta();
    static double Now();                // scaled seconds of all frames so far
    static double RealSeconds();        // since start, on through pauses
    static std::int32_t Milliseconds(); // the same, wrapping
    static DateTime Clock();            // the wall clock, local
    static DateTime ClockUtc();

    static float Scale();
    static void SetScale(float scale);
    static void SetFrameRate(int frames);

    // Stepped: each frame takes `seconds`, and nothing waits for the real clock unless somebody watches.
    static void UseSteps(float seconds = FixedStep, bool watched = false);
    static void UseFixedStart(bool watched = false); // steps, and always the same date and zone: equal seeds give equal runs
    static bool Stepped();
    static void SetClock(DateTime utc);    // what ClockUtc gives from now on, going on from there
    static void Pass(double seconds);      // real time goes by without a frame: the game was away
    static void SetZone(const char* zone); // "Europe/Berlin"

private:
    friend class Frame;
    friend void ResetEngine();
    static void BeginFrame(); // measures or steps; at most 0.1 s after a pause or a slow load
    static void Reset();
};
