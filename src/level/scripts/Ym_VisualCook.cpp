/*
 * Walks one device script from its trigger to its end. OnDoAction looks up a row and either runs
 * it at once, which may lead straight into the next, or keeps it as CurrentAct for the ticks to
 * come. Stop ends the run; ReturnActions then gives the used actions back.
 */
#include "level/scripts/Ym_VisualCook.h"

#include "engine/core/Log.h"
#include "level/rules/Ym_FightDataManager.h"
#include "level/scripts/InstantRows.h"

void Ym_VisualCook::Start(CF9& trigger, Ym_DeviceTool& tool) {
    Logic = &trigger;
    Tool = &tool;
    Landed = nullptr;
    m_Row = nullptr;
    m_Time = 0;
    Count = 0;
    m_IsDone = false;
    OnDoAction(trigger.oa);
}

void Ym_VisualCook::OnDoAction(int rowRef) {
    if (++Count > MostRows) {
        if (Logic->e == 1) Log::Warning("OnDoAction 逻辑循环次数过多！逻辑:{}将停止！", Logic->id); // rows with two ways come here again
        return Error();
    }
    // On the first row m_Row is null, so 1 counts from the trigger: trigger 7000 leads to row
    // 7001.
    const int id = rowRef == 1 ? (m_Row ? m_Row : Logic)->id + 1 : rowRef;
    m_Row = FightManager.Tables().m_VisualConfig->GetConfigById(id);
    CurrentAct = nullptr;
    if (!m_Row) {
        Log::Warning("OnDoAction 未找到配置！[CF9:{}]逻辑:{}将停止！", id, Logic->id);
        return Error();
    }
    if (InstantRow instant = FindInstantRow(m_Row->op_enum)) return instant(*this, *m_Row);
    std::unique_ptr<Ym_VisualAction> action = m_Scripts.CreateVisualAction(*m_Row);
    if (!action) {
        Log::Warning("OnDoAction 未找到可用的VisualAction！[CF9:{}]逻辑:{}将停止！", id, Logic->id);
        return Error();
    }
    // The list keeps earlier actions alive, since one of them may still be inside the call that
    // led here.
    CurrentAct = m_CallActionList.emplace_back(std::move(action)).get();
    CurrentAct->OnDoAction(*this);
}

void Ym_VisualCook::OnUpdateVisual(float dt) {
    if (m_IsDone) return;
    m_Time += dt;
    if (m_Time > MaxOuttime) {
        Log::Warning("OnUpdateVisual 逻辑[{}]超时！", Logic->id);
        return Stop();
    }
    // No action waits when the last instant row led nowhere; the run then ends on this tick.
    if (CurrentAct) CurrentAct->OnUpdateVisual(dt, *this);
    else Stop();
}

void Ym_VisualCook::Stop() {
    m_Row = nullptr;
    CurrentAct = nullptr;
    m_IsDone = true;
}

void Ym_VisualCook::Error() {
    Logic->e = 0;
    Stop();
}

void Ym_VisualCook::ReturnActions() {
    for (auto& action : m_CallActionList) m_Scripts.DestroyVisualAction(std::move(action));
    m_CallActionList.clear();
    CurrentAct = nullptr;
}

Ym_Device* Ym_VisualCook::GetDeviceById(int id) const { return FightManager.GetDeviceById(id); }
