#pragma once

class Ym_FightConfig;

// What the tables ask about the level that runs. The level registers itself as Service<RunningLevel>.
class RunningLevel {
public:
    virtual ~RunningLevel() = default;
    virtual int GetFoodLvById(int food) const = 0;     // 0 when the level doesn't have it
    virtual int GetDeviceLvById(int device) const = 0; // likewise
    virtual Ym_FightConfig* Config() const = 0;        // the kitchen's tables
};
