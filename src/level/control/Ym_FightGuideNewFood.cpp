/*
 * Introduces new foods before a level goes on, either through lessons or by pointing a marker at
 * what to tap. StartGuides picks one of two routines, and both end by telling the fight manager to
 * continue and switching the node off. Point waits on m_Tapped, which the callbacks placed by
 * ShowTip set.
 */
#include "level/control/Ym_FightGuideNewFood.h"

#include "foundation/core/Safely.h"
#include "level/control/Ym_FightManager.h"
#include "level/display/Ym_FightFollow.h"
#include "level/kitchen/Ym_MonoDeviceTool.h"
#include "level/kitchen/Ym_MonoFood.h"

void Ym_FightGuideNewFood::Init(Ym_FightDataManager& level) {
    m_Level = &level;
    Bind(*GetNode());
    ShowAt(nullptr);
    GetNode()->SetActive(false);
}

void Ym_FightGuideNewFood::StartGuides() {
    LevelLessons* lessons = Service<LevelLessons>::Get();
    const Rows *strong = m_Level->m_FoodGuide1List, *weak = m_Level->m_FoodGuide2List;
    // Lessons take precedence over pointing, and the weak rows are then not shown. Without the
    // lessons service the strong rows are passed over.
    bool teach = lessons && strong && !strong->empty();
    if (!teach && (!weak || weak->empty())) return;
    GetNode()->SetActive(true);
    StartRoutine(teach ? Teach(*lessons, *strong) : Point(*weak));
}

// The rows are taken by value, so the routine keeps its own copy while it is suspended.
Task<> Ym_FightGuideNewFood::Teach(LevelLessons& lessons, Rows rows) {
    for (const CF1* row : rows) co_await Safely(lessons.ShowNewFood(*row));
    Ym_FightManager::Instance().OnGuideTriggerContinue();
    GetNode()->SetActive(false);
}

Task<> Ym_FightGuideNewFood::Point(Rows rows) {
    for (const CF1* row : rows) {
        // Cleared before the callback is placed, or the previous row's tap would end this wait at
        // once. The tip is retried every 0.2 seconds until its target exists.
        m_Tapped = false;
        while (!ShowTip(*row)) co_await Seconds(0.2f);
        co_await Until([this] { return m_Tapped; });
        ShowAt(nullptr);
    }
    Ym_FightManager::Instance().OnGuideTriggerContinue();
    GetNode()->SetActive(false);
}

bool Ym_FightGuideNewFood::ShowTip(const CF1& row) {
    auto tapped = [self = Ref<Ym_FightGuideNewFood>(this)] { self->m_Tapped = true; };
    bool any = row.p8 == 1; // any slot of the device will do
    // A device slot is preferred; the food is looked for only if there is none. False means that
    // neither is there yet.
    if (Ym_DeviceTool* tool = row.p2 > 0 ? m_Level->FindDeviceTool(row.p2) : nullptr) {
        // Combined with the old value, so a device already open to a tap on any slot stays so.
        tool->Device().TouchActionOnceAll |= any;
        tool->SetTouchActionOnce(tapped);
        ShowAt(tool->m_ToolObject->GetNode());
        return true;
    }
    Ym_Food* food = row.p3 > 0 ? m_Level->FindFood(row.p3) : nullptr;
    if (!food) return false;
    food->SetTouchActionOnce(tapped, any);
    food->SetTouchActionOnceError([self = Ref<Ym_FightGuideNewFood>(this)] {
        if (self) self->GetNode()->SetActive(false);
    });
    ShowAt(food->m_FoodObject->GetNode()->Parent());
    return true;
}

void Ym_FightGuideNewFood::ShowAt(Node* place) {
    // Without a place the markers are only hidden; the last follow target stays set.
    if (place) GetNode()->GetOrAdd<Ym_FightFollow>()->Follow(*place);
    m_Circle->SetActive(place);
    m_Htarget->SetActive(place);
}

void Ym_FightGuideNewFood::Update() {
    // A lesson takes the marker's place. The circle is off during Teach, so the lessons shown
    // there don't switch off their own guide.
    if (m_Circle->ActiveSelf() && Ym_FightManager::IsLessonActive()) GetNode()->SetActive(false);
}
