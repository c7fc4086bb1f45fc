#include "activities/dailytask/DailyTaskFloatItem.h"

#include "activities/dailytask/DailyTaskDataManager.h"
#include "activities/dailytask/DailyTaskTips.h"
#include "economy/bar/BarHolds.h"
#include "ui/dialogs/GlobalEventInterrupter.h"

void DailyTaskFloatItem::UpdateItemView() {
    FloatItem::UpdateItemView();
    ShowCaption(DailyTaskDataManager::IsWeekOver() ? Caption::Finish : Caption::Time);
    m_TipIsDue = DailyTaskTips::Due();
}

void DailyTaskFloatItem::Update() {
    if (DailyTaskTips::MustWait()) return void(m_TipIsDue = true); // it may have cut one short
    if (!m_TipIsDue || DailyTaskTips::AreShown()) return;
    if (GlobalEventInterrupter::Instance()->IsEventInterrupted() || !BarHolds::TouchEnable()) return; // a sequence or a reward runs
    m_TipIsDue = false;
    DailyTaskTips::CheckTips().Forget();
}
