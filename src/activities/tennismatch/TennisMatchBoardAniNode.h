#pragma once
#include "ui/dialogs/Bound.h"

// The page's board of multipliers. Its light is a window on a lit copy of them.
class TennisMatchBoardAniNode final : public Component, public Bound {
    COMPONENT(TennisMatchBoardAniNode)
public:
    void CheckBoardAnimation(); // the light glides from where it was seen last

    void Awake() override;

private:
    Child<Node> _boardNodeRect{this, "content"}, _cursorNode{this, "cursor"}, m_Lit{this, "cursor/window/lit"};

    float PlaceOf(int level) const { return _boardNodeRect->Find(std::to_string(level))->Position().x; }
    void UpdateRectMask(float x); // the light stands there
};
