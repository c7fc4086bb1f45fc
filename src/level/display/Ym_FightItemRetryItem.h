#pragma once
#include "engine/layout/Image.h"
#include "ui/dialogs/Bound.h"

// Shows for a moment by which item the level goes on.
class Ym_FightItemRetryItem final : public Component, public Bound {
    COMPONENT(Ym_FightItemRetryItem)
public:
    void Init();
    void OnShowItemTip(int item);

private:
    Child<Node> m_ReTryAni{this, "UseProps"};
    Child<Image> m_Icon{this, "UseProps/icon_use"};
    Task<> Show(int item);
};
