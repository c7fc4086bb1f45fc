#include "activities/tennismatch/TennisMatchBoardAniNode.h"

#include "activities/tennismatch/TennisMatchManager.h"
#include "engine/motion/Tween.h"

static constexpr float Speed = 200; // pixels a second

void TennisMatchBoardAniNode::Awake() {
    Bind(*GetNode());
    UpdateRectMask(PlaceOf(TennisMatchManager::Instance().GetLastMainPageUserLevel()));
}

void TennisMatchBoardAniNode::CheckBoardAnimation() {
    auto& tennis = TennisMatchManager::Instance();
    const float from = PlaceOf(tennis.GetLastMainPageUserLevel()), to = PlaceOf(tennis.GetUserLevel());
    if (from == to) return;
    tennis.UpdateLastMainPageUserLevel(tennis.GetUserLevel());
    auto glide = [this](float x) { UpdateRectMask(x); };
    Tween::Value(*this, from, to, std::abs(to - from) / Speed, glide, Ease::InOutQuart);
}

void TennisMatchBoardAniNode::UpdateRectMask(float x) {
    _cursorNode->SetPosition(glm::vec2(x, 0));
    m_Lit->SetPosition(glm::vec2(-x, 0));
}
