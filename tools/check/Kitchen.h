#pragma once
#include "check/Check.h"
#include "config/kitchen/ScriptStep.h"
#include "config/kitchen/Ym_FightConfig.h"

#include <set>

// A kitchen as the rules of the content check see it.
class Kitchen {
public:
    struct Slot {
        int device = 0, order = 0, level = 0; // from which level of the device it is there
        bool catches = false;                 // thrown food can land in it
    };

    int world, number;
    LevelType type;     // of its levels
    std::string folder; // "Assets/Kitchen/KitchenFight_1_1/"
    std::string tables; // its "CD/", or where an event that borrows it keeps them
    Ym_FightConfig config;
    std::map<int, const CF4*> foods;
    std::map<int, const CF3*> devices;                  // the first row of each
    std::map<int, int> opens;                           // device to level; 0: there from the start
    std::map<std::pair<int, int>, const CF2_1*> levels; // level and star grade
    std::vector<Slot> slots;                            // none while the kitchen's devices aren't drawn
    std::set<int> throwers;                             // devices with a throw point
    std::vector<ScriptStep> steps;

    static const std::vector<std::unique_ptr<Kitchen>>& All(Check& check); // without those whose tables don't read
    static std::vector<std::pair<std::string, LevelType>> TableFolders();  // where tables lie: "{0}" is the world, "{1}" the kitchen
    static bool Waits(std::string_view file); // for its pictures, sounds and templates; see the list of dressed kitchens

    template <class Row>
    void Say(std::string_view table, const Row& row, std::string_view column, std::string text) {
        check.Say(fmt::format("{}{}.json", tables, table), row, column, std::move(text));
    }

    bool OnMap() const { return type == LevelType::MainLine; }
    int Opens(int device) const; // a level beyond all for a device that never opens
    bool IsDish(int food) const;
    std::vector<const CF1*> Params(Enum_CF1_p kind, int p1 = 0) const;                 // 0: of any p1
    std::vector<const CF2_2*> Presets(int level, Enum_CF2_2_p kind, int p1 = 0) const; // of a level row
    std::set<int> Menu(int level) const;                                               // dishes that customers may order
    std::set<int> Dishes(int pool) const;                     // that a dish pool can yield, with the pools that it names
    std::set<int> Makes(int level, int star) const;           // every food that the devices of a level, with so many stars, can bring about
    std::set<int> Needs(int food) const;                      // devices without which it can't be made
    std::set<std::string> Views(std::string_view name) const; // what a template of the kitchen holds: "Food", "Device" …
    std::string Name(int id) const;                           // of a food or device, for developers

    Kitchen(Check& check, int world, int number, LevelType type);

private:
    Check& check;
    std::map<int, std::string> m_Names;
    const std::string* Looks(std::string_view name) const;
    void ReadSlots();
};
