/*
 * Maps the operation number of a script row to the function that carries it out at once.
 * Conditions pick one of two follow-up rows from the row's own columns; actions do their work on
 * the run's slot or on a device of the level and mostly go on to `oa`. Functions get the run and
 * the row, and pass control on through GoTo, where 0 ends the run. The columns p1 to p9 mean
 * something different for each operation, so read them in the function concerned.
 */
#include "level/scripts/InstantRows.h"

#include "engine/core/Log.h"
#include "level/control/Ym_FightMono.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/rules/Ym_FightDataManager.h"
#include "level/scripts/Ym_VisualCook.h"
#include "ui/sound/YmKitchenSoundsManager.h"

namespace {

using Run = Ym_VisualCook&;
using Row = const CF9&;

// ---------------------------------------------------------------- conditions

// A row that lacks a column stops its trigger for good.
bool Lacks(Run run, Row row, int value, std::string_view column = "p1") {
    // On true, run.Error() has already been called, so the caller must return without sending the
    // run on.
    if (value > 0) return false;
    Log::Warning("OnDoAction_{} id:{},{}无效！{}将停止！", TextOf(row.op_enum), row.id, column, run.Logic->id);
    run.Error();
    return true;
}

// Asks device p1. Where the level doesn't have it, the run ends.
void Ask(Run run, Row row, int yes, int no, auto test) {
    Ym_Device* device = run.GetDeviceById(row.p1);
    run.GoTo(!device ? 0 : test(*device) ? yes : no);
}

void AnySlotIdle(Run run, Row row) {
    if (Lacks(run, row, row.p1)) return;
    Ask(run, row, row.p2, row.p3,
        [](Ym_Device& device) { return std::ranges::any_of(device.m_ToolList, [](auto& tool) { return tool->IsIdle(); }); });
}
void HasRoom(Run run, Row row) {
    if (!Lacks(run, row, row.p1)) Ask(run, row, row.p2, row.p3, [](Ym_Device& device) { return device.VisualCanStorageFood(0); });
}
// Serves two operations that differ only in the test passed as `Room`. A missing food id stops
// just this run, without the warning and the Error call of Lacks.
template <auto Room>
void HasRoomFor(Run run, Row row) {
    if (row.p2 < 1) return run.Stop();
    Ask(run, row, row.p3, row.p4, [&](Ym_Device& device) { return (device.*Room)(row.p2); });
}
void SlotHolds(Run run, Row row) {
    if (!Lacks(run, row, row.p1)) run.GoTo(run.Tool->HaveFood(row.p1) ? row.p2 : row.p3);
}
void DeviceHolds(Run run, Row row) {
    if (Lacks(run, row, row.p1) || Lacks(run, row, row.p2, "p2")) return;
    // Without a yes row in p3 the answer counts as no, so the run goes to p4 even if the device
    // holds the food.
    Ask(run, row, row.p3, row.p4, [&](Ym_Device& device) { return row.p3 > 0 && device.GetFoodCount(row.p2) > 0; });
}
void SlotHoldsExactly(Run run, Row row) {
    // HaveFood comes first because m_Food may be null. With p2 at 3, a stack of 3 leads to p3 and
    // a stack of 4 to p4.
    if (!Lacks(run, row, row.p1)) run.GoTo(run.Tool->HaveFood(row.p1) && run.Tool->m_Food->StackCount() == row.p2 ? row.p3 : row.p4);
}
// Tries the run's own slot before the others of its device. On a move run.Tool itself changes, so
// the rows that follow work on the slot that was found; without a p2 the run stays where it is and
// takes p3.
void MoveToSlotWith(Run run, Row row) {
    if (Lacks(run, row, row.p1)) return;
    if (run.Tool->HaveFood(row.p1)) return run.GoTo(row.p2);
    auto& tools = run.Tool->Device().m_ToolList;
    auto found = std::ranges::find_if(tools, [&](auto& tool) { return tool->HaveFood(row.p1); });
    if (found == tools.end() || row.p2 < 1) return run.GoTo(row.p3);
    run.Tool = found->Raw();
    run.GoTo(row.p2);
}

// A side counts only if the level has it and also has each device that its merge row names.
// Columns below 1 name no device and pass; a side without such a row needs none.
bool IsOffered(const Ym_FightDataManager& level, int side) {
    if (side < 1 || level.GetFoodLvById(side) < 1) return false;
    const CF9* needs = level.Tables().GetVisualFoodSpecialMergeDevice(side);
    return !needs || std::ranges::all_of(std::array{needs->p2, needs->p3, needs->p4, needs->p5, needs->p6},
                                         [&](int device) { return device < 1 || level.GetDeviceLvById(device) > 0; });
}
void HasAllSides(Run run, Row row) {
    const Ref<Ym_Food>& food = run.Tool->m_Food;
    // A side that isn't on offer can't be missing. With p1 31 and p2 32, where the level lacks 32,
    // a plate that shows 31 is complete and the run goes to p8.
    auto fine = [&](int side) { return !IsOffered(run.FightManager, side) || std::ranges::count(food->ShownParts(), side) > 0; };
    // The food and its view are tested before `fine` runs, since that uses the food unchecked.
    bool all = food && food->m_FoodObject && std::ranges::all_of(std::array{row.p1, row.p2, row.p3, row.p4, row.p5, row.p6, row.p7}, fine);
    run.GoTo(all ? row.p8 : row.p9);
}
void HasUserData(Run run, Row row) {
    const Ref<Ym_Food>& food = run.Tool->m_Food;
    // GetUserData gives 0 for a key that was never set, so a p2 of 0 also matches food without a
    // mark.
    run.GoTo(food && food->m_FoodObject && food->GetUserData(row.p1) == row.p2 && row.p3 > 0 ? row.p3 : row.p4);
}

// ---------------------------------------------------------------- actions

// Most actions go on whatever came of them, also where the level lacks device p1.
template <void (*Act)(Ym_DeviceTool&, Row)>
void OnSlot(Run run, Row row) {
    Act(*run.Tool, row);
    run.GoTo(row.oa);
}
template <void (*Act)(Ym_Device&, Row)>
void OnDevice(Run run, Row row) {
    if (Ym_Device* device = run.GetDeviceById(row.p1)) Act(*device, row);
    run.GoTo(row.oa);
}

void Plop() { YmKitchenSoundsManager::Play(Sound::TapFood); }

enum class From { First, Last }; // in the order of the slots
// An id of 0 takes whatever each slot holds. The order is reversed before the list is cut: of A,
// B, C, the last two come out as C, B. The result is a list of its own, so callers can change the
// foods while they walk through it.
std::vector<Ym_Food*> Foods(const Ym_Device& device, int id = 0, From from = From::First, int most = INT_MAX) {
    std::vector<Ym_Food*> foods;
    for (Ym_DeviceTool* tool : device.ToolsInOrder())
        if (tool->HaveFood(id > 0 ? id : tool->GetFoodId())) foods.push_back(tool->m_Food.Raw());
    if (from == From::Last) std::ranges::reverse(foods);
    if (std::ssize(foods) > most) foods.resize(std::max(0, most));
    return foods;
}

// Takes one unit from each stack, whereas Empty below removes whole stacks.
void TakeOneOfEach(Ym_Device& device, Row) {
    for (Ym_Food* food : Foods(device)) food->TriggerDestory();
}
void Empty(Ym_Device& device, Row) {
    for (Ym_Food* food : Foods(device)) food->TriggerDestoryAll();
}
void TakeOldest(Ym_Device& device, Row row) {
    if (row.p2 < 1 || row.p3 < 1) return;
    auto foods = Foods(device, row.p2);
    // Goes by the time in the present phase, longest first, with ties in slot order. For times
    // 3000, 5000, 5000 and a p3 of 2, the second and third food each lose a unit.
    std::ranges::stable_sort(foods, std::ranges::greater{}, &Ym_Food::CookingTime);
    for (int i = 0; i < std::min(row.p3, int(foods.size())); ++i) foods[i]->TriggerDestory();
}
void ChangeHere(Ym_DeviceTool& tool, Row row) {
    if (row.p1 > 0 && tool.m_Food) tool.m_Food->Visual_ChangeFood(row.p1, row.p2);
}
// An empty first slot gets the food as a new one, through Visual_ChangeFood.
void ChangeFirst(Ym_Device& device, Row row) {
    if (row.p2 > 0) Plop(), device.Visual_ChangeFood(row.p2, row.p3);
}
// A thrown food lies where it came down: the other slots may be promised to those that still fly.
void Add(Run run, Row row) {
    // Missing columns stop the run here, while a device the level lacks only skips the adding.
    if (std::min({row.p1, row.p2, row.p3}) < 1) return run.Stop();
    // The landing slot is used up by the first such row; a later one in the same run passes null.
    if (Ym_Device* device = run.GetDeviceById(row.p1)) device->AddFood(row.p2, row.p3, false, std::exchange(run.Landed, nullptr));
    run.GoTo(row.oa);
}
// The sound plays even if no slot holds p2, as the device looks for it afterwards.
void ChangeAll(Ym_Device& device, Row row) {
    if (row.p2 > 0 && row.p3 > 0) Plop(), device.Visual_ChangeSpecificFood(row.p2, row.p3, row.p4);
}
void Mark(Ym_Device& device, Row row) {
    // Marks a single food, the one in the last slot that matches.
    for (Ym_Food* food : Foods(device, row.p2, From::Last, 1)) food->SetUserData(row.p3, row.p4);
}
void ChangeOne(Run run, Row row) {
    if (std::min({row.p1, row.p2, row.p3}) > 0) {
        Ym_Device* device = run.GetDeviceById(row.p1);
        Ym_Food* food = device ? device->GetFoodById(row.p2) : nullptr;
        if (device) Plop();
        if (food) food->ChangeFood(row.p3, row.p4);
        // The branch is an extra: OnDoAction is called for it, and the run still goes on to `oa`
        // below. A missing device takes p6, just like a missing food.
        if (int branch = food ? row.p5 : row.p6; branch > 0) run.OnDoAction(branch);
    }
    run.GoTo(row.oa);
}
void CountDownHere(Ym_DeviceTool& tool, Row row) {
    if (row.p1 > 0 && tool.m_Food) tool.m_Food->Visual_MinusCount(row.p1);
}
template <From from>
void CountDown(Ym_Device& device, Row row) { // one number for both slots and units
    // A p2 of 2 takes 2 units from each of up to two foods; with 0 the list is empty and nothing
    // happens.
    for (Ym_Food* food : Foods(device, 0, from, row.p2)) food->Visual_MinusCount(row.p2);
}
void CountDownFood(Ym_Device& device, Row row) {
    if (row.p2 > 0)
        for (Ym_Food* food : Foods(device, row.p2, From::First, row.p3)) food->Visual_MinusCount(row.p3);
}

// p2 joins the slot's food, by a merge rule or else as a free side; an empty slot gets p3.
bool Join(Ym_DeviceTool& tool, const Ym_FightConfig& tables, Row row, bool sides) {
    // Filling an empty slot counts as a join, so JoinAny stops there.
    if (!tool.HaveFood()) return row.p3 > 0 && tool.Device().AddFood(row.p3, 1, false, &tool);
    Ym_Food& food = *tool.m_Food;
    if (row.p2 < 1 || food.Leaves()) return false;
    // A merge rule wins over a free side: the food becomes the rule's target and the plate isn't
    // looked up.
    if (auto* rules = tables.GetFoodMergeCfgById(food.Id))
        if (auto rule = std::ranges::find(*rules, row.p2, &Ym_FoodMergeCfg::Id2); rule != rules->end()) {
            food.ChangeFood(rule->TargetId, 1);
            return true;
        }
    // Only a caller that allows sides gets this far with a plate above 0; UpdateSubfood then keeps
    // the parts already shown.
    const int plate = sides ? tables.CanFoodSMerge(food.Id, row.p2, food.ShownParts()) : 0;
    if (plate > 0) food.UpdateSubfood(plate, row.p2);
    return plate > 0;
}
bool JoinAny(Run run, Row row, bool sides) {
    Ym_Device* device = run.GetDeviceById(row.p1);
    auto join = [&](Ym_DeviceTool* tool) { return Join(*tool, run.FightManager.Tables(), row, sides); };
    // The test does the joining itself and ends at the first slot that succeeds, so one row
    // changes one slot at most. An empty slot early in the order can take p3 before a later food
    // gets its chance.
    if (!device || std::ranges::none_of(device->ToolsInOrder(), join)) return false;
    Plop();
    return true;
}

void LookBusy(Ym_Device& device, Row row) {
    if (row.p2 > 0) device.PlayCookingAnimation(row.p2);
}
void ReadyHere(Ym_DeviceTool& tool, Row) { tool.ChangeStatus(Ym_DeviceTool::Ready); }
void ReadyAll(Ym_Device& device, Row row) {
    for (auto& tool : device.m_ToolList) ReadyHere(*tool, row);
}
// Without the slot, its view or the scene there is no tip, but the run still goes on.
void PointAt(Run run, Row row) {
    Ym_DeviceTool* tool = run.FightManager.FindDeviceTool(row.p1);
    if (tool && tool->m_ToolObject && run.FightManager.Scene())
        run.FightManager.Scene()->m_DeviceTipClick->ShowTip(*tool->m_ToolObject->GetNode());
    run.GoTo(row.oa);
}

// Holds each operation number once, as the search takes the first match. 550 and 551 share
// JoinAny: 550 joins by merge rules only and ends the run on failure, while 551 also allows sides,
// goes to p5 on failure and prefers p4 to `oa` on success.
constexpr struct {
    int op;
    InstantRow run;
} rows[] = {
    {100, [](Run run, Row row) { run.GoTo(run.Tool->IsIdle() ? row.p1 : row.p2); }},
    {101, [](Run run, Row row) { run.GoTo(run.Tool->Visual_IsCooking1Done() ? row.p1 : row.p2); }},
    {102, AnySlotIdle},
    {106, HasRoom},
    {107, HasRoomFor<&Ym_Device::VisualCanStorageFood>},
    {108, HasRoomFor<&Ym_Device::VisualCanStorageFoodFly>},
    {120, [](Run run, Row row) { run.GoTo(run.FightManager.GetDeviceLvById(row.p1) == row.p2 ? row.p3 : row.p4); }},
    {121, [](Run run, Row row) { run.GoTo(run.FightManager.GetFoodLvById(row.p1) == row.p2 ? row.p3 : row.p4); }},
    {130, SlotHolds},
    {131, DeviceHolds},
    {132, SlotHoldsExactly},
    {140, MoveToSlotWith},
    {150, HasAllSides},
    {161, HasUserData},

    {504, OnDevice<TakeOneOfEach>},
    {505, OnDevice<Empty>},
    {506, OnDevice<TakeOldest>},
    {507, OnSlot<ChangeHere>},
    {508, OnDevice<ChangeFirst>},
    {509, Add},
    {510, OnDevice<ChangeAll>},
    {511, OnDevice<Mark>},
    {512, ChangeOne},
    {520, OnSlot<CountDownHere>},
    {521, OnDevice<CountDown<From::Last>>},
    {522, OnDevice<CountDown<From::First>>},
    {523, OnDevice<CountDownFood>},
    {550, [](Run run, Row row) { run.GoTo(JoinAny(run, row, false) ? row.oa : 0); }},
    {551, [](Run run, Row row) { run.GoTo(!JoinAny(run, row, true) ? row.p5
                                          : row.p4 > 0             ? row.p4
                                                                   : row.oa); }},
    {572, OnDevice<LookBusy>},
    {591, OnDevice<ReadyAll>},
    {592, OnSlot<ReadyHere>},
    {595, PointAt},
};

} // namespace

// Callers must test the result, which is null for an operation outside the table.
InstantRow FindInstantRow(Enum_CF9_op op) {
    for (auto& row : rows)
        if (row.op == int(op)) return row.run;
    return nullptr;
}
