#pragma once
#include "activities/frame/rewards/GiftBar.h"

// The panel of the season's gift boxes, with a cursor that rides on their bar and tells the score. It only shows.
class SeasonProgress final : public Component, public Bound {
    COMPONENT(SeasonProgress)
public:
    Child<GiftBar> m_Bar{this, "bar"};

    void UpdateView(); // without the score that is still to be collected
    Task<> Collect();  // a token drops into the next box if a win has brought one, and the cursor moves on
    void Awake() override;

private:
    Child<YmTweenProgressBar> m_Fill{this, "bar/track/inside"};
    Child<Node> _cursorTransform{this, "bar/cursor"};
    Child<Text> _cursorScoreText{this, "bar/cursor/num"};
    Child<Animator> m_Token{this, "token"};

    void ShowBoxes();
    void ShowScore(int score);
};
