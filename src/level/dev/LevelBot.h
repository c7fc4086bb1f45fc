#pragma once
#include "config/kitchen/ScriptStep.h"
#include "engine/frame/Frame.h"

#include <map>
#include <optional>
#include <string_view>
#include <vector>

class Ym_Device;
class Ym_DeviceTool;
class Ym_FightDataManager;

// How well somebody plays.
struct BotSkill {
    std::string_view name;
    float pause; // seconds from tap to tap
    int spare;   // dishes kept ready before anybody orders them

    static const BotSkill* Find(std::string_view name); // "slow", "new", "average" and "good"
};

// Plays a level as a person does: looks at the open bubbles and at what lies in the kitchen, finds the tap that brings an
// order forward, and taps through the input that fingers use. It knows the kitchen by its tables alone.
class LevelBot {
public:
    inline static std::shared_ptr<void> (*FollowLessons)() = nullptr; // the tutorials' own bot, for as long as one keeps it

    explicit LevelBot(const BotSkill& skill);
    float Cooked() const { return m_Cooked; } // seconds in levels
    float Idle() const { return m_Idle; }     // of them, with nothing to tap

private:
    struct Tap {
        Ym_DeviceTool* tool = nullptr;
        bool twice = false; // throws its food away
        explicit operator bool() const { return tool; }
    };
    struct Item {
        int food = 0;
        Ym_DeviceTool* tool = nullptr; // none: it comes along with something that is planned
    };
    const BotSkill& m_Skill;
    Subscription m_Step;
    std::shared_ptr<void> m_Pupil = FollowLessons ? FollowLessons() : nullptr;
    float m_Wait = 1; // until the next tap
    float m_Cooked = 0, m_Idle = 0;

    // While it decides: what lies there, and the free places of the devices, as far as no plan needs them.
    std::vector<Item> m_Stock;
    std::map<int, int> m_Room;
    struct Detour { // what to do when a food is in the way, and nobody wants it
        Ym_DeviceTool* inTheWay;
        Tap tap;
    };
    std::vector<Detour> m_Detours;

    std::string m_StepsKey;
    Table<ScriptStep> m_Steps; // what the kitchen's scripts come to

    void Step();
    Tap Decide(const Ym_FightDataManager& level);
    Tap Serve(const std::vector<int>& wanted) const;
    Tap SaveFromBurning(const Ym_FightDataManager& level, const std::vector<int>& wanted);
    Tap Plan(const Ym_FightDataManager& level, int dish, int depth = 0); // the next tap towards it; none when it only takes time
    Tap AddTopping(const Ym_FightDataManager& level, int dish, int depth);
    Tap PlanScripted(const Ym_FightDataManager& level, const ScriptStep& step, int depth);
    Tap ClearTheWay(bool mayThrow) const;
    Tap CookAhead(const Ym_FightDataManager& level);
    void ReadSteps(const Ym_FightDataManager& level);
    void CountFlights(const Ym_FightDataManager& level);
    Tap JoinCooked(const Ym_FightDataManager& level, int side, int base, int depth);
    std::optional<Item> Take(int food);
    bool TakePlace(Ym_Device& device, int food);
    static Ym_DeviceTool* Source(const Ym_FightDataManager& level, int food); // where a tap makes it
    Tap Top(const Ym_FightDataManager& level, Ym_DeviceTool& source, int topping, int result);
    static void Touch(Ym_DeviceTool& tool, bool twice);
};
