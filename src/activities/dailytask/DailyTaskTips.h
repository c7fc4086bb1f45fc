#pragma once
#include "activities/dailytask/DailyTaskFace.h"
#include "economy/icons/FloatItem.h"
#include "engine/motion/Animator.h"

struct DailyTaskRecordItem;

// A tip that pops from the tasks' icon. It pays a finished task, or names a new one.
class DailyTaskTips final : public DailyTaskFace {
    COMPONENT(DailyTaskTips)
public:
    static const DailyTaskRecordItem* Due(); // finished ones come first
    static bool AreShown();
    static bool MustWait(); // a dialog or a page covers the map
    // All that are due, one after another. Ends early without the icon, and when they must wait.
    static Task<> CheckTips();

    void LateUpdate() override;

private:
    Ref<FloatItem> m_Icon;
    Child<Animator> _animator{this, "ani"};
    Child<Node> _tick{this, "ani/tick"}, m_New{this, "ani/new"};

    Task<bool> ShowTips(DailyTaskRecordItem task); // false: it is still owed
    Task<bool> HideTips(DailyTaskRecordItem task); // and pays it
    Task<> Pay(Receipt receipt);
};
