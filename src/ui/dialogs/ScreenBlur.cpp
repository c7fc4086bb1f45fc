/*
 * Fades a node in over a blurred picture of the screen, in unscaled time.
 */
#include "ui/dialogs/ScreenBlur.h"

#include "engine/draw/Screen.h"
#include "engine/frame/Time.h"
#include "engine/layout/CanvasGroup.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void ScreenBlur::Describe(Fields& f) { f("ground", &m_Ground), f("seconds", &m_Seconds); }

void ScreenBlur::OnEnable() {
    GetNode()->GetOrAdd<CanvasGroup>()->m_Alpha = 0; // the picture is of the others
    if (!m_Ground) return;
    Ref<Picture> picture = Screen::Blurred();
    // Without a picture the ground stays hidden.
    m_Ground->SetActive(bool(picture));
    m_Ground->GetOrAdd<Image>()->m_Picture = picture;
}

void ScreenBlur::OnDisable() {
    // Lets go of the picture while the node is off.
    if (m_Ground) m_Ground->GetOrAdd<Image>()->m_Picture = nullptr;
}

void ScreenBlur::Update() {
    float& alpha = GetNode()->GetOrAdd<CanvasGroup>()->m_Alpha;
    // With 0.15 seconds, a frame of 0.03 moves alpha by 0.2.
    alpha = std::clamp(alpha + (m_Leaves ? -1 : 1) * Time::UnscaledDelta() / m_Seconds, 0.f, 1.f);
}
