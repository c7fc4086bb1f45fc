#pragma once
#include "engine/core/Command.h"

// Starts level 1-1-1, or the one that --level names, and gives the exit code.
int PlayLevel(const Arguments& arguments);
