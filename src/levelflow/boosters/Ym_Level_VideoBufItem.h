#pragma once
#include "level/display/Ym_PopSprites.h"
#include "ui/dialogs/Bound.h"

struct LevelStart;

// The row of boosters that will run for a level's first seconds.
class Ym_Level_VideoBufItem final : public Component, public Bound {
    COMPONENT(Ym_Level_VideoBufItem)
public:
    void OnCheckBufItem(const LevelStart& level);
    void OnHideBufItem();
    void ShowNewBufItenAnimation(int item, Node& drawn); // a copy of that picture flies into the row

private:
    Child<Ym_PopSprites> m_PopSprites{this, ""};
    Child<Node> m_TimeLimiteIcon{this, "TimeLimiteIcon"};

    Node& InitItem(int item); // its place, with nothing shown yet
};
