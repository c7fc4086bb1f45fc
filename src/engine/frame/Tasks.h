#pragma once

// The frame's side of waits: wakes whoever is due in each phase.
class Tasks {
public:
    static void WakeAnswered(); // by workers
    static void WakeDue();
    static void WakeAtEnd();
    static void StopAll();

    static void UseWorkersWhenStepped(bool use); // so that the main thread does only what it would do live
};
