// What plays can ask of a running level, and put into it.
#include "engine/dev/Play.h"
#include "engine/scene/Node.h"
#include "level/control/Ym_FightManager.h"
#include "level/kitchen/Ym_FightLvMono.h"
#include "level/rules/Ym_Customer.h"
#include "level/scripts/Ym_VisualFoodFly.h"

namespace {

Ym_FightDataManager& Level() {
    Ym_FightDataManager* level = Ym_FightManager::Instance().FightData();
    // Fail must not return, as the pointer is used right after it.
    if (!level) Play::Fail("no level is open");
    return *level;
}

int Counted(const std::string& what) {
    const Ym_FightTestData& f = Level().Figures;
    // Built anew on each call, so the numbers are those of this moment. Two combos of 3 and one of
    // 5 count as 3 combos.
    const std::map<std::string, int> counts = {{"goal", Level().m_CurrentTargetValue},
                                               {"dishes", f.FoodServeCount},
                                               {"combos", f.ComboCount3 + f.ComboCount4 + f.ComboCount5},
                                               {"angry", f.CustomerAngryCount},
                                               {"burnt", f.FoodOverCookedCount},
                                               {"flying", int(Level().Kitchen()->GetNode()->FindAllIn<Ym_VisualFoodFly>().size())}};
    if (!counts.contains(what)) Play::Fail("a level counts goal, dishes, combos, angry, burnt and flying");
    return counts.at(what);
}

const PlayCommand expectDay("expect day", "WHAT COUNT|some", "the level has counted so many: goal, dishes, combos, angry, burnt, flying",
                            [](Play&, const PlayWords& words) {
                                int count = Counted(words[0]);
                                // "some" accepts one or more, while a number must match exactly:
                                // with 3 dishes served, "2" fails.
                                if (words[1] == "some" ? count < 1 : count != int(Play::Number(words[1])))
                                    Play::Fail(fmt::format("it has {}", count));
                            });

// In the order of its slots.
std::string Holds(const std::string& id) {
    Ym_Device* device = Level().GetDeviceById(int(Play::Number(id)));
    if (!device) Play::Fail("the level has no such device");
    std::vector<std::string> slots;
    // An empty slot gives a dash, so a device with two slots and food 12 in the second reads "-
    // 12".
    for (auto& slot : device->m_ToolList) slots.push_back(slot->HaveFood() ? std::to_string(slot->GetFoodId()) : "-");
    return fmt::format("{}", fmt::join(slots, " "));
}

const PlayCommand expectSlots("expect slots", "DEVICE FOODS", "what lies there, such as \"4110 - -\"", [](Play&, const PlayWords& words) {
    // Compared as text, so the order of the slots and the single spaces between them matter.
    if (Holds(words[0]) != words[1]) Play::Fail("it holds " + Holds(words[0]));
});

const PlayCommand untilState("until state", "STATE [SECONDS]", "the level is in this state", [](Play& play, const PlayWords& words) {
    // Read again at each check, so the failure names the state the level is in when time runs out.
    auto state = [] { return TextOf(Ym_FightManager::Instance().FightState()); };
    // Gives up after 10 seconds unless the play says otherwise.
    if (!play.WaitFor([&] { return state() == words[0]; }, words.size() > 1 ? Play::Number(words[1]) : 10))
        Play::Fail("it is in " + state());
});

const PlayCommand untilPatience("until patience", "SECONDS", "somebody who waits has no more left", [](Play& play, const PlayWords& words) {
    // Patience equal to the limit is enough. Customers who aren't waiting for an order don't
    // count, however little they have left.
    auto hurried = [&](auto& customer) { return customer->IsWaitingOrder() && customer->m_Patience <= Play::Number(words[0]); };
    // The level and its customers are looked up at each check, so somebody who arrives during the
    // 120 seconds counts too.
    if (!play.WaitFor([&] { return std::ranges::any_of(Level().CustomerListInFight, hurried); }, 120)) Play::Fail("nobody is so impatient");
});

const PlayCommand guest("guest", "PLACE PATIENCE DISH [DISH] [DISH]", "one more stands there and waits", [](Play&, const PlayWords& words) {
    std::array<int, 3> dishes{};
    // Dishes start at the third word. With two of them the last place stays 0, and words after the
    // fifth are ignored.
    for (std::size_t i = 2; i < std::min<std::size_t>(words.size(), 5); ++i) dishes[i - 2] = int(Play::Number(words[i]));
    // The level's count goes up along with the extra customer.
    ++Level().m_CurrentModeValueInt;
    Level().OnInitCustomerBeforeStartFight(int(Play::Number(words[0])), int(Play::Number(words[1])), dishes);
});

const PlayCommand serve("serve", "DISH", "taps it in this very frame, wherever it lies", [](Play&, const PlayWords& words) {
    Ym_Food* food = Level().FindFood(int(Play::Number(words[0])));
    // Goes straight to the manager without a touch, so it needs no tool on the screen and no wait.
    // The null check must come first, as the food is passed by reference.
    if (!food || !Ym_FightManager::Instance().OnTriggerFoodServe(*food)) Play::Fail("it isn't there, or nobody wants it");
});

const PlayCommand bin("bin", "FOOD", "throws it away, wherever it lies", [](Play&, const PlayWords& words) {
    Ym_Food* food = Level().FindFood(int(Play::Number(words[0])));
    // The manager can refuse, and that fails the play just as a missing food does.
    if (!food || !Ym_FightManager::Instance().OnTriggerFoodDiscard(*food)) Play::Fail("it isn't there, or can't be thrown away");
});

// Ends the level through the manager, whatever its goal stands at.
const PlayCommand win("win", "", "the level is won now", [](Play&, const PlayWords&) { Ym_FightManager::Instance().OnGMTriggerWin(); });
const PlayCommand lose("lose", "", "the level is lost now", [](Play&, const PlayWords&) { Ym_FightManager::Instance().OnTriggerLose(); });

const PlayCommand lay("lay", "DEVICE FOOD", "it lies there, done", [](Play&, const PlayWords& words) {
    // Nothing is checked here; "expect slots" can show whether the food really lies there.
    Level().OnInitFoodBeforeStartFight(int(Play::Number(words[0])), int(Play::Number(words[1])));
});

} // namespace
