#pragma once
#include "foundation/core/YmSingleton.h"
#include "level/control/Ym_DynamicDifficultyData.h"

#include <optional>

struct CF0_8;
class YmKVDataBase;

// Main-line levels of the kitchen that the player reached last adapt to how the player does there: a streak of wins or
// losses moves a score, and the score makes the next level easier or harder. A long absence pulls it back.
class Ym_DynamicDifficulty final : public YmSingleton<Ym_DynamicDifficulty> {
public:
    using Record = std::optional<Ym_DynamicDifficultyData>; // what a level started with

    bool Enable = true;
    int WinCount() const { return _WinCount; } // losses in a row count below 0
    int Score() const { return _Score; }

    void Init(); // before each start
    Record GetDDDData(int world, int kitchen, int level, int star);
    void AddWinCount(const Record& record);
    void AddLoseCount(const Record& record); // a level that is left counts as lost
    static void SaveTime(YmKVDataBase& db);  // now, as the time of the player's last activity

    void AddWinCountGM() { Count(true); } // for developers: without a level, so nothing is given back
    void AddLoseCountGM() { Count(false); }
    void Reset();

private:
    int _WorldId = 0, _KitchenId = 0, _Level = 0;
    int _WinCount = 0, _Score = 0;
    int _DDFlag = 0; // 11 or 21: the score was restored once at grade 1 or 2

    void UpdateTime(YmKVDataBase& db);
    void Step(bool won);
    void Count(bool won);
    void AddScore(int delta);
    void Forget() { _WinCount = _Score = _DDFlag = 0; }
    void Save();
};
