#pragma once
#include "engine/frame/Task.h"

// Work that belongs to a moment of the game's start. The boot knows the moments, never the work:
//     static const BootMoment resume(BootMoment::SaveSettled, [] { AccountService::Instance().ResumeAccount().Forget(); });
struct BootMoment {
    enum When {
        SaveSettled,    // tables and texts are loaded, and a new player's save is wiped: what is written now stays
        ConsentChecked, // the boot looks whether advertising may start; up to three times
        AdsAllowed,     // it may: privacy is accepted. May come twice
        PlayPressed,    // the title screen is left
        TimeValid,      // Play was pressed, and the time can be trusted
    };

    BootMoment(When when, void (*work)());
    static void Pass(When when);

    // The short way into a level or onto the map: all that the boot would load, then its moments at once. No wipe.
    static Task<> PassAll();
};
