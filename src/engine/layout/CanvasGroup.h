#pragma once
#include "engine/draw/Drawable.h"

// Fades everything below its node, and can take it out of touch.
class CanvasGroup final : public Component, public ScopeChanger {
    COMPONENT(CanvasGroup)
public:
    float m_Alpha = 1;
    bool m_Touch = true; // false: fingers go through to what lies behind

    void Describe(Fields& f) override;
    void Enter(DrawScope& scope) override { scope.alpha *= m_Alpha; }
};
