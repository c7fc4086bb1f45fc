#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "platform/phone/PhoneScreen.h"

// Fills the screen for some seconds, and says that it is no real ad. It can be closed at any time.
class StandInAd final : public PhoneScreen {
    COMPONENT(StandInAd)
public:
    using Ended = std::function<void(bool watched)>;

    void Play(float seconds, bool rewards, Ended ended);
    void Cancel() override { End(false); }
    void Update() override;

private:
    float m_Seconds = 0, m_Left = 0;
    Ended m_Ended;
    Child<Image> m_Ring{this, "ring/fill"};
    Child<Text> m_Count{this, "ring/seconds"};
    Child<Node> m_RewardHint{this, "hint"};
    Tap m_OnClose{this, "btn_close_ad", &StandInAd::Cancel};

    void UpdateView();
    void End(bool watched);
};
