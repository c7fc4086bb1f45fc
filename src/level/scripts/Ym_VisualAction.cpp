/*
 * Makes the script rows that take time and runs them. A row starts its work in OnDoAction, looks
 * at it again in OnUpdateVisual each tick, then sends the run on through GoTo. The cooking rows
 * share a list of the slots they have started, which Finish watches and empties. OnDestory lets go
 * of slots, foods and flights, because a later run uses the same object. Rows read cfg, and some
 * read Oper, so both must be set before OnDoAction.
 */
#include "level/scripts/Ym_VisualAction.h"

#include "engine/scene/Node.h"
#include "level/rules/Ym_FightDataManager.h"
#include "level/scripts/Ym_VisualCook.h"
#include "level/scripts/Ym_VisualFoodFly.h"

namespace {

// Lets slots cook, and waits until all of them are done.
class CookingRow : public Ym_VisualAction {
public:
    void OnDestory() override { m_CookTools.clear(); }

protected:
    // Not owned. Finish or OnDestory empties it, else the next run would wait for this run's
    // slots.
    std::vector<Ym_DeviceTool*> m_CookTools;

    // What the slot holds becomes the food; an empty one gets it new.
    void Cook(Ym_DeviceTool& tool, int food, int milliseconds) {
        // A food that is already leaving isn't reused; its slot is treated like an empty one.
        if (tool.m_Food && !tool.m_Food->Leaves()) {
            tool.m_Food->ChangeFood(food, 1);
            tool.Visual_OnCookFood(milliseconds);
        } else {
            tool.Visual_OnCookFood(food, milliseconds);
        }
        m_CookTools.push_back(&tool);
    }
    // True once, when they are done: then their foods become `cooked`, if that is one.
    bool Finish(int cooked) {
        if (!std::ranges::all_of(m_CookTools, &Ym_DeviceTool::Visual_IsCooking1Done)) return false;
        for (Ym_DeviceTool* tool : m_CookTools)
            if (cooked > 0 && tool->m_Food) tool->m_Food->ChangeFood(cooked, 1);
        m_CookTools.clear();
        return true;
    }
    static bool Known(const Ym_VisualCook& run, int food) { return food > 0 && run.FightManager.Tables().GetFoodCfgById(food); }
};

// 501: the current slot cooks a new food.
class CookHere final : public CookingRow {
    void OnDoAction(Ym_VisualCook& run) override {
        if (cfg->p1 > 0 && !Known(run, cfg->p1)) return run.Stop();
        run.Tool->Visual_OnCookFood(cfg->p1, cfg->p2);
        m_CookTools.push_back(run.Tool);
        // With no next row there is nothing to wait for, so the run ends without watching the
        // slot.
        if (cfg->oa < 1) run.Stop();
    }
    void OnUpdateVisual(float, Ym_VisualCook& run) override {
        if (Finish(0)) run.GoTo(cfg->oa);
    }
};

// 502, 561 and 562: one slot cooks a food into another.
class CookOne final : public CookingRow {
    struct Job {
        Ym_DeviceTool* tool;
        int food, milliseconds, cooked;
    };
    int m_Cooked = 0;

    // The ops keep their values in different columns. 562 takes the current slot, but only with a
    // time above 0; 561 asks the level for the device's slot, 502 asks the device for an idle one.
    // Without a tool the run stops.
    Job Read(const Ym_VisualCook& run) const {
        if (Oper == Enum_CF9_op::A562当前设备强制烹饪食物P1_时间毫秒P2_烹饪熟食物P3)
            return {cfg->p2 > 0 ? run.Tool : nullptr, cfg->p1, cfg->p2, cfg->p3};
        Ym_Device* device = run.GetDeviceById(cfg->p1);
        bool forced = Oper == Enum_CF9_op::A561设备P1_强制烹饪食物P2_时间毫秒P3_烹饪熟食物P4;
        return {!device  ? nullptr
                : forced ? run.FightManager.FindDeviceTool(cfg->p1)
                         : device->VisualGetIdleTool(),
                cfg->p2, cfg->p3, cfg->p4};
    }
    void OnDoAction(Ym_VisualCook& run) override {
        const Job job = Read(run);
        if (!job.tool || !Known(run, job.food)) return run.Stop();
        Cook(*job.tool, job.food, job.milliseconds);
        m_Cooked = job.cooked;
        // Finish still has to put in the cooked food, so a missing next row isn't enough to stop:
        // oa 0 with cooked 0 ends here, oa 0 with cooked 12 waits.
        if (cfg->oa < 1 && m_Cooked < 1) run.Stop();
    }
    void OnUpdateVisual(float, Ym_VisualCook& run) override {
        if (Finish(m_Cooked)) run.GoTo(cfg->oa);
    }
};

// 552 and 553: one or several slots that hold a food cook on with another.
class CookInstead final : public CookingRow {
    bool Several() const {
        return Oper != Enum_CF9_op::A552设备P1_按优先级替换食物P2_烹饪食物P3_时间毫秒P4_烹饪熟食物P5_成功执行P6_失败执行P7;
    }

    void OnDoAction(Ym_VisualCook& run) override {
        // 552 has no count, so its success and failure rows sit one column before those of 553.
        // With p6 = 2 and three slots holding the food, 553 takes the first two in order.
        const int most = Several() ? cfg->p6 : 1;
        if (Ym_Device* device = run.GetDeviceById(cfg->p1); device && cfg->p2 > 0 && cfg->p3 > 0 && most > 0) {
            if (!Known(run, cfg->p3)) return run.Stop();
            if (device->GetFoodCount(cfg->p2) > 0)
                for (Ym_DeviceTool* tool : device->ToolsInOrder())
                    if (tool->HaveFood(cfg->p2) && std::ssize(m_CookTools) < most) Cook(*tool, cfg->p3, cfg->p4);
        }
        if (m_CookTools.empty()) run.GoTo(Several() ? cfg->p8 : cfg->p7);
    }
    void OnUpdateVisual(float, Ym_VisualCook& run) override {
        if (!Finish(cfg->p5)) return;
        const int success = Several() ? cfg->p7 : cfg->p6;
        if (success < 1) return run.GoTo(cfg->oa);
        run.OnDoAction(success);
        if (cfg->oa > 0) run.OnDoAction(cfg->oa);
    }
};

// 503: the current slot's food goes, or one of its stack.
class ClearHere final : public Ym_VisualAction {
    static constexpr float Patience = 0.5f; // a lesson may hold the food
    Ref<Ym_Food> m_Leaving;
    float m_Timeout = 0;

    void OnDoAction(Ym_VisualCook& run) override {
        Ref<Ym_Food> food = run.Tool->m_Food;
        if (!food) return run.GoTo(cfg->oa);
        food->TriggerDestory();
        // If the food isn't leaving after this, as when a stack only shrinks, the next tick goes
        // on.
        m_Leaving = food->Leaves() ? food : nullptr;
        m_Timeout = 0;
    }
    void OnUpdateVisual(float dt, Ym_VisualCook& run) override {
        // With ticks of 0.2 s the third one, at 0.6, goes on even if the food is still there.
        m_Timeout += dt;
        if (!m_Leaving || m_Timeout > Patience) run.GoTo(cfg->oa);
    }
    void OnDestory() override { m_Leaving = nullptr; }
};

// 571: a food flies to another device. The row moves it, so it stands still and ends with the level.
class Throw final : public Ym_VisualAction {
    Ref<Ym_VisualFoodFly> m_Fly;

    void OnDoAction(Ym_VisualCook& run) override {
        Ym_Device* device = std::min({cfg->p2, cfg->p3, cfg->p5}) > 0 ? run.GetDeviceById(cfg->p1) : nullptr;
        m_Fly = device ? device->VisualCreateFoodFly(*run.Tool, cfg->p3, cfg->p2, cfg->p4, cfg->p5) : nullptr;
        if (!m_Fly) run.Stop();
    }
    void OnUpdateVisual(float dt, Ym_VisualCook& run) override {
        if (!m_Fly) return run.Stop();
        if (m_Fly->Step(dt)) return;
        // Slot must be read before OnDestory drops the flight, and Landed set before GoTo, which
        // may start the next row within this call.
        run.Landed = m_Fly->Slot;
        OnDestory();
        run.GoTo(cfg->oa);
    }
    void OnDestory() override {
        // This also ends a flight still in the air when the run is over; after a landing m_Fly is
        // already null.
        if (m_Fly) m_Fly->GetNode()->Destroy();
        m_Fly = nullptr;
    }
};

template <class Row>
constexpr auto New = []() -> std::unique_ptr<Ym_VisualAction> { return std::make_unique<Row>(); };
constexpr struct {
    int op;
    std::unique_ptr<Ym_VisualAction> (*make)();
} VisualActionType[] = {{501, New<CookHere>},    {502, New<CookOne>}, {503, New<ClearHere>}, {552, New<CookInstead>},
                        {553, New<CookInstead>}, {561, New<CookOne>}, {562, New<CookOne>},   {571, New<Throw>}};

} // namespace

std::unique_ptr<Ym_VisualAction> Ym_VisualAction::Make(Enum_CF9_op op) {
    for (auto& type : VisualActionType)
        if (type.op == int(op)) {
            auto action = type.make();
            // cfg stays null here and must point to the row before OnDoAction reads it.
            action->Oper = op;
            return action;
        }
    return nullptr;
}
