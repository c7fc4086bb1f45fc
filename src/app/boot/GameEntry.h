#pragma once
#include "app/loading/SceneLoading.h"

class StartVideo;

// The way from the Play button into the game: the film at the first start, then the first level or the map.
class GameEntry {
public:
    static void Prepare(); // loads what Play will show first
    static Task<> StartGame();

private:
    static void ReportStart();
    static void InitLimitedPack();
    static Task<> LoadComplete(SceneLoading::Loaded loaded, Ref<StartVideo> film);
    static Task<> PreLoad();
    static Task<bool> StartFirstLevel();
};
