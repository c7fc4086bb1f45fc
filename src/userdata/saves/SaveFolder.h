#pragma once
#include <map>
#include <string>

// All save files at once. However the game ends, the next start finds all old ones or all new ones.
class SaveFolder {
public:
    using Images = std::map<std::string, std::string>; // by file name

    // These files and no others. Every store closes and forgets. False when the disk refused: then nothing has changed.
    static bool Replace(const Images& files);
    static bool BringBack(const Images& clouds); // what incomplete files have lost. They are whole from then on
    static void FinishInterrupted();             // before a save file is read

    static void Examine();     // at the game's start: what is damaged is mended, and what the cloud has but this phone has lost is marked
    static bool FoundDamage(); // it has found some

    enum class Trouble { None, CantWrite, NewerVersion };
    static Trouble FindTrouble(); // that keeps the player from saving at all
    static bool CanWrite();       // a new file, with room for more
};
