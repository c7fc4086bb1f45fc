#pragma once
#include "engine/scene/Node.h"

// The idle hint's hand: it taps whenever it is shown.
class YmNoActionGuideHand final : public Component {
    COMPONENT(YmNoActionGuideHand)
public:
    void OnEnable() override;
};

// When nobody has touched the screen for a while, a hand blinks over what the scene wants tapped:
//     <node> <YmNoActionGuide target="btn_start"/> <node active="false"> <YmNoActionGuideHand/> <guide-hand/> </node> </node>
class YmNoActionGuide final : public Component {
    COMPONENT(YmNoActionGuide)
public:
    static constexpr float NoActionGuideDuration = 5, GuideHandStatusUpdateDuration = 2;

    Ref<Node> m_Target; // while there is none, it does nothing

    void Describe(Fields& f) override;
    void Awake() override;
    void OnDisable() override { Reset(); }
    void Update() override;

private:
    float Ticks = 0; // since the last touch or blink
    bool IsGuideEnable = false;
    Routine DelayActionEnumerator;
    Ref<YmNoActionGuideHand> _guideHand;

    void Reset();
    Task<> DelayInvokeGuide();
    void UpdateGuideHandStatus();
};
