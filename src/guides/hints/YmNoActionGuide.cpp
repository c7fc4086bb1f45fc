#include "guides/hints/YmNoActionGuide.h"

#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/touch/YmCanvasEvent.h"
#include "ui/widgets/YmKitchenPlayerGuideTargetHandAnimator.h"

void YmNoActionGuideHand::OnEnable() {
    if (auto* hand = GetNode()->FindIn<YmKitchenPlayerGuideTargetHandAnimator>(Search::All)) hand->ShowClick();
}

void YmNoActionGuide::Describe(Fields& f) { f("target", &m_Target); }
void YmNoActionGuide::Awake() { _guideHand = GetNode()->FindIn<YmNoActionGuideHand>(Search::All); }

void YmNoActionGuide::Update() {
    if (GlobalEventInterrupter::Instance()->IsEventInterrupted()) return;
    Ticks += Time::Delta();
    const bool there = m_Target && m_Target->ActiveInTree();
    if (!there || !_guideHand || !Input::Touches().empty() || Input::MouseDown() || YmCanvasEvent::AnyActive()) return Reset();
    if (!IsGuideEnable && !DelayActionEnumerator.Running()) DelayActionEnumerator = StartRoutine(DelayInvokeGuide());
    if (IsGuideEnable && Ticks > GuideHandStatusUpdateDuration) UpdateGuideHandStatus();
}

void YmNoActionGuide::Reset() {
    DelayActionEnumerator.Stop();
    IsGuideEnable = false;
    Ticks = 0;
    if (_guideHand) _guideHand->GetNode()->SetActive(false);
}

Task<> YmNoActionGuide::DelayInvokeGuide() {
    co_await Seconds(NoActionGuideDuration);
    if (!m_Target || !_guideHand) co_return;
    _guideHand->GetNode()->SetWorldPosition(glm::vec2(m_Target->WorldPosition()));
    IsGuideEnable = true;
    UpdateGuideHandStatus();
}

void YmNoActionGuide::UpdateGuideHandStatus() {
    _guideHand->GetNode()->SetActive(!_guideHand->GetNode()->ActiveSelf());
    Ticks = 0;
}
