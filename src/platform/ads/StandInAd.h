#pragma once
#include "engine/layout/Image.h"
#include "engine/text/Text.h"
#include "platform/phone/PhoneScreen.h"

// Fills the screen for some seconds, and says that it is no real ad. It can be closed at any time.
class StandInAd final : public PhoneScreen {
    COMPONENT(StandInAd)
public:
    Task<bool> Play(float seconds, bool rewards); // true: watched to its end
    void Cancel() override { m_Watched.Set(false); }
    void Update() override;

private:
    float m_Seconds = 0, m_Left = 0;
    Completion<bool> m_Watched;
    Child<Image> m_Ring{this, "ring/fill"};
    Child<Text> m_Count{this, "ring/seconds"};
    Child<Node> m_RewardHint{this, "hint"};
    Tap m_OnClose{this, "btn_close_ad", &StandInAd::Cancel};

    void UpdateView();
};
