#pragma once
#include "engine/frame/Task.h"

// The way from the Play button into the game: the film at the first start, then the first level or the map.
class GameEntry {
public:
    static void Prepare(); // loads what Play will show first
    static Task<> StartGame();

private:
    static void ReportStart();
    static void InitLimitedPack();
    static Task<> PreLoad();
    static Task<bool> StartFirstLevel();
};
