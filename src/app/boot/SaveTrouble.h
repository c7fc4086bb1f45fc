#pragma once
#include "engine/frame/Task.h"

// What the player reads when the game can't save. A disk that fills up while the game runs is told, and when that is over.
class SaveTrouble {
public:
    static Task<bool> TellAtStart(); // false when nothing can be saved at all: the game ends then
};
