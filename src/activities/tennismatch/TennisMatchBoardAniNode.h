#pragma once
#include "activities/tennismatch/TennisMatchManager.h"
#include "engine/motion/Tween.h"
#include "ui/dialogs/Bound.h"

// The page's board of multipliers. Its light is a window on a lit copy of them.
class TennisMatchBoardAniNode final : public Component, public Bound {
    COMPONENT(TennisMatchBoardAniNode)
public:
    void CheckBoardAnimation() { // the light glides from where it was seen last
        auto& tennis = TennisMatchManager::Instance();
        const float from = PlaceOf(tennis.GetLastMainPageUserLevel()), to = PlaceOf(tennis.GetUserLevel());
        if (from == to) return;
        tennis.UpdateLastMainPageUserLevel(tennis.GetUserLevel());
        auto glide = [this](float x) { UpdateRectMask(x); };
        Tween::Value(*this, from, to, std::abs(to - from) / Speed, glide, Ease::InOutQuart);
    }

    void Awake() override {
        Bind(*GetNode());
        UpdateRectMask(PlaceOf(TennisMatchManager::Instance().GetLastMainPageUserLevel()));
    }

private:
    static constexpr float Speed = 200; // pixels a second

    Child<Node> _boardNodeRect{this, "content"}, _cursorNode{this, "cursor"}, m_Lit{this, "cursor/window/lit"};

    float PlaceOf(int level) const { return _boardNodeRect->Find(std::to_string(level))->Position().x; }
    void UpdateRectMask(float x) { // the light stands there
        _cursorNode->SetPosition(glm::vec2(x, 0));
        m_Lit->SetPosition(glm::vec2(-x, 0));
    }
};
