#pragma once
#include "engine/layout/Image.h"
#include "engine/motion/Animator.h"
#include "level/display/Ym_PopSprites.h"
#include "ui/dialogs/Bound.h"
#include "ui/looks/AnimationEventHandler.h"

// Shows which booster a video has won: a card spins, and turns up with it.
class Ym_Popup_VideoBufItem final : public Component, public Bound {
    COMPONENT(Ym_Popup_VideoBufItem)
public:
    Task<bool> Show(int item); // false: its popup was hidden or closed meanwhile
    Task<> Hide();
    Node& Icon() const { return *m_icon->GetNode(); }

private:
    Child<Ym_PopSprites> m_PopSprites{this, ""};
    Child<Animator> m_Animation{this, ""};
    Child<AnimationEventHandler> m_AnimationTrigger{this, ""};
    Child<Image> m_icon{this, "card/icon"};

    void SetIcon(int item);
};
