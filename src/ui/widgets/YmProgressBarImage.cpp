/*
 * Turns a percentage into the width of the bar's image. SetPercent sets it at once or leaves a
 * target that Update approaches by an even step a frame; SetPercentFill sets fill amount and width
 * directly.
 */
#include "ui/widgets/YmProgressBarImage.h"

#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <cmath>

void YmProgressBarImage::Describe(Fields& f) {
    f("min", &Min), f("max", &Max);
    f("bar", &m_BarImage);
}

Node* YmProgressBarImage::Bar() {
    if (!m_BarImage) m_BarImage = Ref<Image>(GetNode()->Get<Image>());
    return m_BarImage ? m_BarImage->GetNode() : nullptr;
}

void YmProgressBarImage::SetWidth(float width) {
    if (Node* bar = Bar()) bar->SetSize({width, bar->Size().y});
}

void YmProgressBarImage::SetPercent(float percent, bool immediately, float speed) {
    Percent = percent;
    m_AnimationSpeed = speed;
    m_ProgressTarget = WidthFor(percent);
    if (immediately) SetWidth(m_ProgressTarget);
    else m_UpdateProgress = true;
}

void YmProgressBarImage::SetPercentFill(float percent) {
    Percent = percent;
    if (Bar()) m_BarImage->m_FillAmount = percent / 100;
    SetWidth(WidthFor(percent));
}

void YmProgressBarImage::Update() {
    if (!m_UpdateProgress || !Bar()) return;
    float width = Bar()->Size().x, way = m_ProgressTarget - width;
    if (way != 0) {
        // Set once a run, from the whole way: 100 to go at 0.02 s a frame and speed 1 makes 2 a
        // frame, so 50 frames. A frame that takes no time can't give a step, so the run waits for
        // the next.
        if (m_AnimationStep < 0) {
            if (Time::Delta() <= 0) return;
            m_AnimationStep = Time::Delta() * m_AnimationSpeed * std::abs(way);
        }
        // A floor, so that a tiny step still arrives.
        m_AnimationStep = std::max(m_AnimationStep, 0.01f);
        if (std::abs(way) > m_AnimationStep) return SetWidth(width + std::copysign(m_AnimationStep, way));
        SetWidth(m_ProgressTarget);
    }
    m_UpdateProgress = false;
    m_AnimationStep = -1;
}
