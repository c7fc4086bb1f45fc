#include "level/display/Ym_FightItemRetryItem.h"

#include "foundation/scene/YmAnimatorExt.h"
#include "level/display/GoalIcons.h"

void Ym_FightItemRetryItem::Init() {
    Bind(*GetNode());
    GetNode()->SetActive(false);
}

void Ym_FightItemRetryItem::OnShowItemTip(int item) {
    GetNode()->SetActive(true);
    StopRoutines();
    StartRoutine(Show(item));
}

Task<> Ym_FightItemRetryItem::Show(int item) {
    m_Icon->m_Picture = co_await LoadGoalIcon(std::to_string(item));
    co_await YmAnimatorExt::PlayAsync(*m_ReTryAni->Get<Animator>(), "UseProps_in");
    GetNode()->SetActive(false);
}
