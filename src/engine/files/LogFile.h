#pragma once
#include "engine/core/Command.h"

// A player's terminal stays quiet: the log goes to game.log in the data folder, and that of the run before to game.previous.log.
// A log that has grown long moves there too.
class LogFile {
public:
    static void Start(const Arguments& arguments); // once the data folder is ours. Headless runs and plays keep the terminal.
};
