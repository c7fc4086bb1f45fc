#pragma once

// How one start of a main-line level is made easier or harder. Seconds, but for the score and the coins.
struct Ym_DynamicDifficultyData {
    int Flag = 0, WinCount = 0, Score = 0;
    int DiffType = 0; // 0 no change, 1 and 2 easier, 3 harder
    int Patience = 0, CookTime = 0, PatienceAdd = 0, ModeTime = 0, ComboTime = 0, CoinAdd = 0;
    int ScoreRestore = 0;
    bool ScoreRestoreTargetFlag = false;
    int ScoreRestoreTarget = 0;
    int PatienceLimit = 0, CookTimeLimit = 0; // never below these; 0: no limit
};
