#pragma once
#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskTips.h"
#include "economy/bar/BarHolds.h"
#include "economy/icons/FloatItem.h"
#include "ui/dialogs/GlobalEventInterrupter.h"

// The tasks' icon. When one is finished on the map, it brings the tip as soon as nothing else is shown.
class DailyTaskFloatItem final : public FloatItem {
    COMPONENT(DailyTaskFloatItem)
public:
    void UpdateItemView() override {
        FloatItem::UpdateItemView();
        ShowCaption(DailyTaskDataManager::IsWeekOver() ? Caption::Finish : Caption::Time);
        m_TipIsDue = DailyTaskTips::Due();
    }

    void Update() override {
        if (DailyTaskTips::MustWait()) return void(m_TipIsDue = true); // it may have cut one short
        if (!m_TipIsDue || DailyTaskTips::AreShown()) return;
        if (GlobalEventInterrupter::Instance()->IsEventInterrupted() || !BarHolds::TouchEnable()) return; // a sequence or a reward runs
        m_TipIsDue = false;
        DailyTaskTips::CheckTips().Forget();
    }

private:
    bool m_TipIsDue = false;
};
