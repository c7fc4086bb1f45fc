#pragma once
#include "engine/Frame.h"

#include <map>
#include <optional>
#include <string_view>
#include <vector>

class Ym_DeviceTool;
class Ym_FightDataManager;

// How well somebody plays.
struct BotSkill {
    std::string_view name;
    float pause;  // seconds from tap to tap
    int spare;    // dishes kept ready before anybody orders them

    static const BotSkill* Find(std::string_view name); // "new", "average" and "good"
};

// Plays a level as a person does: looks at the open bubbles and at what lies in the kitchen, finds the tap that brings an
// order forward, and taps through the input that fingers use. It knows the kitchen by its tables alone.
class LevelBot {
public:
    explicit LevelBot(const BotSkill& skill);

private:
    struct Tap {
        Ym_DeviceTool* tool = nullptr;
        bool twice = false; // throws its food away
        explicit operator bool() const { return tool; }
    };
    const BotSkill& m_Skill;
    Subscription m_Step;
    float m_Wait = 1; // until the next tap
    std::vector<std::pair<int, Ym_DeviceTool*>> m_Stock; // foods that nobody has been promised yet

    void Step();
    Tap Decide(const Ym_FightDataManager& level);
    Tap Plan(const Ym_FightDataManager& level, int dish, int depth); // the next tap towards it; none when it only takes time
    Ym_DeviceTool* Take(int food);
    static Ym_DeviceTool* Source(const Ym_FightDataManager& level, int food); // where a tap makes it
    static bool LandsOn(const Ym_FightDataManager& level, int topping, int result);
    static void Touch(Ym_DeviceTool& tool, bool twice);
};
