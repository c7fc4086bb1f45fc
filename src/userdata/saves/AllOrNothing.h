#pragma once
#include <functional>

// Writes that belong together, in whichever save files they lie. However the game ends, all of them are there or none is.
//     AllOrNothing::Write([&] { save.AddItemCount(item, 1), flags.SetClaimed(day); });
// Their new values go into one record first, then into their files, then the record goes.
class AllOrNothing {
public:
    // What `writes` has written can be read at once. False when the disk refused: then every store is as it was.
    // One inside another is a part of it.
    static bool Write(const std::function<void()>& writes);
    static void Afterwards(std::function<void()> call); // once the running one is saved; at once when none runs

    static void FinishInterrupted(); // before a save file is read
};
