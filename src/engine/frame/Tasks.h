#pragma once

// The frame's side of waits: wakes whoever is due in each phase.
class Tasks {
public:
    static void WakeAnswered(); // by workers
    static void WakeDue();
    static void WakeAtEnd();
    static void StopAll();
};
