#pragma once
#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "engine/layout/Canvas.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/layout/Image.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

// Fades its node in, over a picture of what was on the screen before, out of focus.
// When its canvas gets another order, its dimming fades over: out at the old order, in at the new one.
class ScreenBlur final : public Component {
    COMPONENT(ScreenBlur)
public:
    float m_Seconds = 0.15f;
    bool m_Leaves = false; // it fades out again

    void Describe(Fields& f) override { f("ground", &m_Ground), f("dim", &m_Dim), f("oldDim", &m_OldDim), f("seconds", &m_Seconds); }

    void OnEnable() override {
        GetNode()->GetOrAdd<CanvasGroup>()->m_Alpha = 0; // the picture is of the others
        m_Moved = 1;
        m_Order = GetNode()->GetOrAdd<Canvas>()->m_SortingOrder;
        if (!m_Ground) return;
        Ref<Picture> picture = Screen::Blurred();
        m_Ground->SetActive(bool(picture));
        m_Ground->GetOrAdd<Image>()->m_Picture = picture;
    }

    void OnDisable() override {
        if (m_Ground) m_Ground->GetOrAdd<Image>()->m_Picture = nullptr;
    }

    void LateUpdate() override {
        const float step = Time::UnscaledDelta() / m_Seconds;
        float& alpha = GetNode()->GetOrAdd<CanvasGroup>()->m_Alpha;
        alpha = std::clamp(alpha + (m_Leaves ? -step : step), 0.f, 1.f);
        if (m_Dim && m_OldDim) FadeOver(step);
    }

private:
    Ref<Node> m_Ground;        // with an image for the picture
    Ref<Node> m_Dim, m_OldDim; // images; the second on a canvas with an order of its own
    int m_Order = 0;
    float m_Moved = 1; // from 0, all at the old order, to 1

    void FadeOver(float step) {
        constexpr float Darkness = 0.7f; // of the dimming's picture, about
        if (const int order = GetNode()->Get<Canvas>()->m_SortingOrder; order != m_Order) {
            int& oldOrder = m_OldDim->Get<Canvas>()->m_SortingOrder;
            m_Moved = order == oldOrder ? 1 - m_Moved : 0; // it may turn back half way
            oldOrder = std::exchange(m_Order, order);
        }
        m_Moved = std::min(m_Moved + step, 1.f);
        Image &dim = *m_Dim->Get<Image>(), &old = *m_OldDim->Get<Image>();
        dim.m_Colour.a = m_Moved;
        old.m_Colour.a = (1 - m_Moved) / (1 - Darkness * m_Moved); // what lies below both stays as dark as it was
        old.m_Picture = dim.m_Picture;
        m_OldDim->SetActive(m_Moved < 1);
    }
};
