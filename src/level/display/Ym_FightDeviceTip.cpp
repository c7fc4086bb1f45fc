#include "level/display/Ym_FightDeviceTip.h"

#include "level/control/Ym_FightManager.h"
#include "level/display/Ym_FightFollow.h"

void Ym_FightDeviceTip::Init() {
    Bind(*GetNode());
    HideTip();
}

void Ym_FightDeviceTip::HideTip() {
    StopRoutines();
    m_FightTipHand->SetActive(false);
}

void Ym_FightDeviceTip::ShowTip(Node& target) {
    HideTip();
    StartRoutine(Point(&target));
}

Task<> Ym_FightDeviceTip::Point(Ref<Node> target) {
    auto runs = [] { return Ym_FightManager::Instance().FightState() == Ym_FightState::Start && !Ym_FightManager::IsLessonActive(); };
    co_await Milliseconds(500);
    co_await Until(runs);
    m_FightTipHand->GetOrAdd<Ym_FightFollow>()->Follow(*target);
    m_FightTipHand->SetActive(true);
    m_HandAnimator->ShowClick();
    co_await Milliseconds(3000);
    co_await Until(runs);
    m_FightTipHand->SetActive(false);
}
