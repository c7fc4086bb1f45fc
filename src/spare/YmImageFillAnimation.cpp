/*
 * Changes how much of an image is filled, directly or through a tween.
 */
#include "spare/YmImageFillAnimation.h"

#include "engine/layout/Image.h"
#include "engine/scene/Node.h"

Image* YmImageFillAnimation::TargetImage() {
    // Searched again while the reference is empty, so an image added later is still found.
    if (!m_TargetImage) m_TargetImage = Ref<Image>(GetNode()->Get<Image>());
    return m_TargetImage.Get();
}

void YmImageFillAnimation::AnimationToFillAmount(float fillAmount, float duration, std::function<void()> complete, Ease ease) {
    // A refused call doesn't run `complete`.
    if (fillAmount < 0 || fillAmount > 1 || !TargetImage()) return;
    m_Animation = Tween::Fill(*GetNode(), fillAmount, duration, ease);
    m_Animation.Then(std::move(complete));
}

void YmImageFillAnimation::SetFillAmount(float fillAmount) {
    if (fillAmount < 0 || fillAmount > 1) return;
    // Stopped first, or the tween would overwrite the new amount.
    m_Animation.Stop();
    if (TargetImage()) TargetImage()->m_FillAmount = fillAmount;
}
