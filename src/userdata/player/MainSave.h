#pragma once
#include "userdata/player/GUserData.h"

// The player's main save file, in which events and offers keep keys of their own. Ask each time: a restore replaces it.
inline YmKVDataBase& MainSave() { return *GUserData::Instance().GetDataBase(); }
