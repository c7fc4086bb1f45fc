#pragma once
#include "engine/draw/Afterimage.h"
#include "engine/motion/Animator.h"
#include "engine/text/Text.h"
#include "ui/dialogs/Bound.h"

// A few words in a bubble, for five seconds.
class GoldenTicketTextTipView final : public Component, public Bound {
    COMPONENT(GoldenTicketTextTipView)
public:
    void ShowTips(glm::vec3 position, const std::string& content) {
        Bind(*GetNode());
        RemoveTips();
        _tipsText->SetText(content);
        GetNode()->SetWorldPosition(position);
        GetNode()->SetActive(true);
        StartRoutine(Stay());
    }
    void RemoveTips() { Afterimage::SetActive(*GetNode(), false); }

private:
    Child<Text> _tipsText{this, "ani/bubble/Text"};

    Task<> Stay() {
        co_await Seconds(5);
        RemoveTips();
    }
};
