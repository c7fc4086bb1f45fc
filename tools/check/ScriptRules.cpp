// What keeps a device script from failing in front of a player.
#include "check/Scripts.h"
#include "level/scripts/Ym_VisualCook.h"

namespace {

// Neither this nor Find tests m_VisualConfig for null. The rule at the end of the file does so
// before it calls any function that uses them.
const std::vector<CF9>& Rows(const Kitchen& k) { return k.config.m_VisualConfig->data; }
const CF9* Find(const Kitchen& k, int id) { return k.config.m_VisualConfig->GetConfigById(id); }

// 512, 552 and 553 run a branch, and `oa` after it.
int FirstOfTwoWays(const CF9& row) {
    const int op = int(row.op_enum);
    return row.oa < 1 ? 0 : op == 512 ? std::max(row.p5, row.p6) : op == 552 ? row.p6 : op == 553 ? row.p7 : 0;
}

// Which parameters are devices, foods or looks comes from ColumnsOf, so this function needs no
// list of operations. A parameter that must be filled but is 0 arrives here too and is reported as
// a missing name.
void NamesExist(Kitchen& k) {
    const std::set<std::string> views = k.Views("Food");
    for (const CF9& row : Rows(k)) {
        if (!HasBehaviour(row)) k.Say("CF9", row.id, "op", fmt::format("{} has no behaviour", int(row.op_enum)));
        auto test = [&](char kind, std::string_view what, auto there) {
            for (auto [number, value] : ColumnsOf(row, kind))
                if (!there(value)) k.Say("CF9", row.id, fmt::format("p{}", number), fmt::format("there is no {} {}", what, value));
        };
        test('d', "device", [&](int id) { return k.devices.contains(id); });
        test('f', "food", [&](int id) { return k.foods.contains(id); });
        // Without any known views there is nothing to compare with, so every look passes.
        test('l', "view", [&](int id) { return views.empty() || views.contains(std::to_string(id)); });
        // A way on must end at a row that exists and isn't a trigger, since a trigger is where a
        // script begins.
        for (int id : NextRows(row))
            if (!Find(k, id) || IsTrigger(*Find(k, id))) k.Say("CF9", row.id, "", fmt::format("there is no row {} to go on to", id));
        // NextRows reads 1 as id + 1 for every row, so the loop above would let this pass whenever
        // such a row exists. It needs a test of its own.
        if (row.oa == 1 && FirstOfTwoWays(row) > 0) k.Say("CF9", row.id, "oa", "after a branch, 1 isn't the next row: name it by its id");
    }
}

// Checks each trigger by itself while collecting all that the triggers can reach, then reports the
// rows left over. RowsOf includes the trigger, so triggers never count as left over.
void TriggersStart(Kitchen& k) {
    std::set<const CF9*> reached;
    for (const CF9& row : Rows(k)) {
        if (!IsTrigger(row)) continue;
        for (const CF9* other : RowsOf(k, row)) reached.insert(other);
        const auto next = NextRows(row);
        // The sentences for triggers name no rows, so a trigger's only way on is oa, and the front
        // of the list is the row its script begins with.
        const CF9* first = next.empty() ? nullptr : Find(k, next.front());
        if (row.e != 1 || next.empty()) k.Say("CF9", row.id, "e", "the trigger starts nothing");
        if (!k.config.m_VisualConfig->IsVisualLogic(row.p1))
            k.Say("CF9", row.id, "p1", fmt::format("no row 9001 declares {}", k.Name(row.p1)));
        if (row.op_enum == Enum_CF9_op::L自动开始_设备P1_等级P2 && first && !IsCondition(*first))
            k.Say("CF9", row.id, "oa", "an automatic script must begin with a condition");
    }
    // This has to wait until all triggers are done: a row may be reached only from a trigger
    // further down. Declarations are left out because no script leads to them.
    for (const CF9& row : Rows(k))
        if (!IsDeclaration(row) && !reached.contains(&row)) k.Say("CF9", row.id, "", "no script reaches it");
}

// Measures the longest run from each trigger, depth first, and remembers the length of every row
// it has finished.
void RunsEnd(Kitchen& k) {
    constexpr int Open = -1;
    std::map<int, int> longest; // rows on the longest way from a row on
    std::function<int(int)> measure = [&](int id) {
        const CF9* row = Find(k, id);
        if (!row) return 0;
        // One call both looks the row up and marks it as Open if it is new. Meeting an Open row
        // again means that the walk is still inside it, so the script loops; it then counts as 0
        // and the recursion ends.
        if (auto [known, isNew] = longest.try_emplace(id, Open); !isNew) {
            if (known->second == Open) k.Say("CF9", id, "", "its script leads back to it");
            return std::max(0, known->second);
        }
        auto next = NextRows(*row);
        int after = 0, branch = 0;
        // Both the branch and the rows after it run, so their lengths add up instead of competing.
        // NextRows puts oa last, so the back is the way after the branch and must be taken off
        // before the loop below picks the longest of the others.
        if (FirstOfTwoWays(*row) > 0) after = measure(next.back()), next.pop_back();
        for (int other : next) branch = std::max(branch, measure(other));
        // A branch of 2 rows and 3 rows after it make 1 + 2 + 3 = 6. Both ways may lead through
        // the same rows, so lengths can double from row to row; the limit keeps the sum within an
        // int.
        return longest[id] = std::min(1 + branch + after, 9999);
    };
    // The trigger is measured but isn't part of the run: one that leads to 3 rows measures 4 and
    // counts as 3.
    for (const CF9& row : Rows(k))
        if (int rows = IsTrigger(row) ? measure(row.id) - 1 : 0; rows > Ym_VisualCook::MostRows)
            k.Say("CF9", row.id, "", fmt::format("a run may take {} rows; it has {}", rows, Ym_VisualCook::MostRows));
}

// In a 571 row p1 throws the food p2 to p4. The food's stack size is checked in any case; the
// throw point and the landing targets only if the kitchen's slots are known.
void ThrowsLand(Kitchen& k) {
    for (const CF9& row : Rows(k)) {
        if (int(row.op_enum) != 571) continue;
        if (!k.config.m_VisualConfig->IsVisualFoodStackEnable(row.p2))
            k.Say("CF9", row.id, "p2", fmt::format("{} has no stack size, so no empty slot takes it", k.Name(row.p2)));
        if (k.slots.empty()) continue;
        if (!k.throwers.contains(row.p1)) k.Say("CF9", row.id, "p1", fmt::format("{} has no throw point", k.Name(row.p1)));
        // Every slot of the target must be able to catch. A target that has no slot in the list
        // draws no complaint here.
        for (auto& slot : k.slots)
            if (slot.device == row.p4 && !slot.catches)
                k.Say("CF9", row.id, "p4", fmt::format("slot {} of {} has no landing target", slot.order, k.Name(row.p4)));
    }
}

// Gathers all foods and devices that the scripts of the step's device mention, tapped or automatic
// as the step says, and expects the step's own names among them. It proves that a script deals
// with them, not that it does just what the step tells.
void StepsTellTheTruth(Kitchen& k) {
    for (const ScriptStep& step : k.steps) {
        std::set<int> named; // by the scripts that it may mean
        for (const CF9* trigger : step.tap ? k.config.m_VisualConfig->ListTouch : k.config.m_VisualConfig->ListAuto)
            if (trigger->p1 == step.by)
                for (const CF9* row : RowsOf(k, *trigger))
                    for (char kind : {'f', 'd'})
                        for (auto column : ColumnsOf(*row, kind)) named.insert(column.value);
        // For a food that comes from a merge, 0 takes the place of step.gives, and the loop passes
        // over 0.
        const bool joins = k.config.GetFoodMergeCfgByTargetId(step.gives); // its script names a part
        for (int id : {step.on, step.via, joins ? 0 : step.gives})
            if (id && !named.contains(id))
                k.Say("steps", step.id, "", fmt::format("no such script of {} has to do with {}", k.Name(step.by), k.Name(id)));
    }
}

// The test for a script table guards all five functions, which use it without asking. Each runs on
// its own, so a failure in one doesn't keep the others from reporting.
const CheckRule all("Device scripts run to their ends", [](Check& check) {
    for (auto& kitchen : Kitchen::All(check))
        if (kitchen->config.m_VisualConfig)
            for (auto rule : {NamesExist, TriggersStart, RunsEnd, ThrowsLand, StepsTellTheTruth}) rule(*kitchen);
});

} // namespace
