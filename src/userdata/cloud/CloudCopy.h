#pragma once
#include "engine/frame/Task.h"
#include "userdata/saves/SaveFolder.h"

// Something that a player would miss.
struct Belonging {
    enum Worth { Paid, Earned, Spendable, Mark } worth{}; // a mark comes with its order, and brings no question of its own
    int count = 0;
    bool operator==(const Belonging&) const = default;

    static std::optional<Worth> WorthOf(std::string_view key); // in a save; none: nobody would miss it
};
using Belongings = std::map<std::string, Belonging>; // by its key in a save

// What a player is shown of a save, and asked about.
struct AccountData {
    int worldNameId = 0;                         // text: of the world that the map shows
    int worldId = 0, kitchenId = 0, levelId = 0; // the latest level
    int globalLevel = 0, starNum = 0;            // and its stars
    int allStars = 0;
    int dimaond = 0, coin = 0;
    int coinWorld = 0;
    bool saved = true; // false: nobody has saved here yet
    Belongings belongings;
};

// One of the phone's two copies of the slots, unpacked and checked. It comes from outside: nothing in it is trusted.
struct CloudCopy {
    enum class Where { Local, Remote };

    SaveFolder::Images files;           // of the slots that are filled and sound
    bool sound = true;                  // it may take the save's place
    std::optional<AccountData> summary; // none when it can't be read, or is no save of this game
    std::string commit;                 // the time of its commit

    static Task<CloudCopy> Read(Where where);
    static bool AreAlike();        // to the player: both hold the same belongings
    static AccountData OfNobody(); // a new player's
};
