/*
 * Steps the running scripts each frame, then polls the automatic triggers at intervals and starts
 * a run for each slot of their device. Finished runs and waiting actions go to idle pools, from
 * which later starts take them before anything new is made.
 */
#include "level/scripts/DeviceScripts.h"

#include "level/rules/Ym_FightDataManager.h"
#include "level/scripts/Ym_VisualCook.h"

namespace {
template <class T>
std::unique_ptr<T> TakeLast(std::vector<std::unique_ptr<T>>& pool) {
    // The pool must not be empty; callers test that first.
    std::unique_ptr<T> last = std::move(pool.back());
    pool.pop_back();
    return last;
}
} // namespace

DeviceScripts::DeviceScripts(Ym_FightDataManager& level) : m_Level(level) {}
DeviceScripts::~DeviceScripts() { Visual_StopAll(); }

void DeviceScripts::OnUpdateFightingVisual(float dt) {
    const auto& table = m_Level.Tables().m_VisualConfig;
    if (!table) return;
    // After a removal the next run has moved to index i, so i stays. Going by index also allows
    // the list to grow during a step.
    for (std::size_t i = 0; i < m_VisualCookList.size();) {
        m_VisualCookList[i]->OnUpdateVisual(dt);
        if (m_VisualCookList[i]->IsDone()) DestroyVisualCook(i);
        else ++i;
    }
    m_VisualCookingTime += dt;
    // Steps of 0.02 s poll on the third, at 0.06; the excess is dropped, not carried over.
    if (m_VisualCookingTime <= PollSeconds) return;
    m_VisualCookingTime = 0;
    for (CF9* trigger : table->ListAuto) OnUpdateLogicAuto(*trigger);
}

void DeviceScripts::OnUpdateLogicAuto(CF9& trigger) {
    Ym_Device* device = m_Level.GetDeviceById(trigger.p1);
    // A p2 of 0 fits a device of any level.
    if (trigger.oa < 1 || !device || (trigger.p2 > 0 && trigger.p2 != device->Lv)) return;
    for (auto& tool : device->m_ToolList) OnStartVisualCook(trigger, *tool);
}

void DeviceScripts::OnStartVisualCook(CF9& trigger, Ym_DeviceTool& tool) {
    if (trigger.e != 1) return;
    m_VisualCookList.push_back(VisualIdleList.empty() ? std::make_unique<Ym_VisualCook>(m_Level, *this) : TakeLast(VisualIdleList));
    m_VisualCookList.back()->Start(trigger, tool);
}

void DeviceScripts::Visual_StopAll() {
    while (!m_VisualCookList.empty()) DestroyVisualCook(m_VisualCookList.size() - 1);
}

void DeviceScripts::DestroyVisualCook(std::size_t index) {
    // The actions go back to their pool before the run is parked.
    m_VisualCookList[index]->ReturnActions();
    VisualIdleList.push_back(std::move(m_VisualCookList[index]));
    m_VisualCookList.erase(m_VisualCookList.begin() + std::ptrdiff_t(index));
}

std::unique_ptr<Ym_VisualAction> DeviceScripts::CreateVisualAction(const CF9& row) {
    auto& idle = VisualActionIdle[row.op_enum];
    std::unique_ptr<Ym_VisualAction> action = idle.empty() ? Ym_VisualAction::Make(row.op_enum) : TakeLast(idle);
    // A pooled action still points at its last row, so this is set on every use.
    if (action) action->cfg = &row;
    return action;
}

void DeviceScripts::DestroyVisualAction(std::unique_ptr<Ym_VisualAction> action) {
    action->OnDestory();
    const Enum_CF9_op op = action->Oper;
    VisualActionIdle[op].push_back(std::move(action));
}
