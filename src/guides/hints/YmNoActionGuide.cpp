#include "engine/frame/Time.h"
#include "engine/input/Input.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"
#include "ui/dialogs/GlobalEventInterrupter.h"
#include "ui/touch/YmCanvasEvent.h"
#include "ui/widgets/YmKitchenPlayerGuideTargetHandAnimator.h"

namespace {

// The idle hint's hand: it taps whenever it is shown.
class YmNoActionGuideHand final : public Component {
    COMPONENT(YmNoActionGuideHand)
public:
    void OnEnable() override {
        if (auto* hand = GetNode()->FindIn<YmKitchenPlayerGuideTargetHandAnimator>(Search::All)) hand->ShowClick();
    }
};

// When nobody has touched the screen for a while, a hand blinks over what the scene wants tapped:
//     <node> <YmNoActionGuide target="btn_start"/> <node active="false"> <YmNoActionGuideHand/> <guide-hand/> </node> </node>
class YmNoActionGuide final : public Component {
    COMPONENT(YmNoActionGuide)
public:
    static constexpr float NoActionGuideDuration = 5, GuideHandStatusUpdateDuration = 2;

    Ref<Node> m_Target; // while there is none, it does nothing

    void Describe(Fields& f) override { f("target", &m_Target); }
    void Awake() override { _guideHand = GetNode()->FindIn<YmNoActionGuideHand>(Search::All); }
    void OnDisable() override { Reset(); }

    void Update() override {
        if (GlobalEventInterrupter::Instance()->IsEventInterrupted()) return;
        Ticks += Time::Delta();
        const bool there = m_Target && m_Target->ActiveInTree();
        if (!there || !_guideHand || !Input::Touches().empty() || Input::MouseDown() || YmCanvasEvent::AnyActive()) return Reset();
        if (!IsGuideEnable && !DelayActionEnumerator.Running()) DelayActionEnumerator = StartRoutine(DelayInvokeGuide());
        if (IsGuideEnable && Ticks > GuideHandStatusUpdateDuration) UpdateGuideHandStatus();
    }

private:
    float Ticks = 0; // since the last touch or blink
    bool IsGuideEnable = false;
    Routine DelayActionEnumerator;
    Ref<YmNoActionGuideHand> _guideHand;

    void Reset() {
        DelayActionEnumerator.Stop();
        IsGuideEnable = false;
        Ticks = 0;
        if (_guideHand) _guideHand->GetNode()->SetActive(false);
    }

    Task<> DelayInvokeGuide() {
        co_await Seconds(NoActionGuideDuration);
        if (!m_Target || !_guideHand) co_return;
        _guideHand->GetNode()->SetWorldPosition(glm::vec2(m_Target->WorldPosition()));
        IsGuideEnable = true;
        UpdateGuideHandStatus();
    }

    void UpdateGuideHandStatus() {
        _guideHand->GetNode()->SetActive(!_guideHand->GetNode()->ActiveSelf());
        Ticks = 0;
    }
};

} // namespace
