#pragma once
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"
#include "ui/widgets/YmTweenProgressBar.h"

// The page's head: the next tier, and the tickets towards it.
class GoldenTicketCounter final : public Component, public Bound {
    COMPONENT(GoldenTicketCounter)
public:
    Task<> CatchUp(); // tier by tier, from where the last visit ended

private:
    Child<Animator> _dotAnimator{this, "dot"}, m_TextAnimator{this, "bar/txt_progress"};
    Child<Node> _dotNormal{this, "dot/normal"}, _dotBox{this, "dot/box"};
    Child<Text> _userLevel{this, "dot/normal/time_number"}, _progressScoreText{this, "bar/txt_progress"};
    Child<YmTweenProgressBar> _progressScore{this, "bar/inside"};

    void Show(int tier, int tickets);
    Tween FillTo(float percent);
};
