#pragma once
#include "engine/draw/Drawable.h"

// Shows what lies below its node only inside its rectangle, and lets it be touched only there.
class Mask final : public Component, public ScopeChanger {
    COMPONENT(Mask)
public:
    float m_Radius = 0; // of its corners

    void Describe(Fields& f) override;
    void Enter(DrawScope& scope) override;

private:
    Clip m_Clip;
};
