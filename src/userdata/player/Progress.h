#pragma once
#include "config/levels/LevelType.h"

#include <optional>
#include <string>

// What the save and analytics ask of higher rooms, which answer by registering themselves as Service<...>.

class MapProgress {
public:
    virtual ~MapProgress() = default;
    virtual std::string GetLatestLevel() = 0; // "1_1_1_0": world, kitchen, level, stars
    virtual int GetLevelStarNum(int world, int kitchen, int level) = 0;
};

// The latest level on the map. None when its text makes no sense; 1-1-1 while no game runs.
struct MapPlace {
    int world = 1, kitchen = 1, level = 1, stars = 0;
    static std::optional<MapPlace> Latest();
    static std::optional<MapPlace> Read(const std::string& text);
};

class RewardShow {
public:
    virtual ~RewardShow() = default;
    virtual void ShowDiamonds(int count) = 0; // that are already booked
};

class ThewLimit {
public:
    virtual ~ThewLimit() = default;
    virtual int MaxThew() = 0; // the most lives; 5 until somebody knows better
};

struct WinStreakAward {
    int phase = 0, level = 0;
    std::string description;
};
class WinStreakAwards {
public:
    virtual ~WinStreakAwards() = default;
    virtual std::optional<WinStreakAward> GetAvailableAward(int activity) = 0; // the next one to win
};

// The running level, for analytics.
struct LevelFacts {
    LevelType type = LevelType::MainLine;
    int world = 0, kitchen = 0, level = 0, star = 0;
    int difficulty = 0;          // 0 as it is, 1 and 2 easier, 3 harder
    int mode = 0, modeStart = 0; // 100001 customers, 100002 seconds
    float modeLeft = 0;
    int target = 0, targetCount = 0; // 100101 coins, 100102 likes, 100103 dishes
    int reached = 0;
    int loseCondition = 0;
    bool conditionBroken = false;
    float seconds = 0; // played
    int retries = 0;
};
class LevelReporter {
public:
    virtual ~LevelReporter() = default;
    virtual std::optional<LevelFacts> Facts() = 0; // none when no level runs
};
