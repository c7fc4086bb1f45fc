/*
 * Stretches the bar image to a share of the node's width, at once or through a tween. LateUpdate
 * measures the image itself, so during a tween listeners hear the width reached so far, while
 * Percent already holds the goal.
 */
#include "ui/widgets/YmTweenProgressBar.h"

#include "engine/layout/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

void YmTweenProgressBar::Describe(Fields& f) { f("bar", &m_BarImage); }

Node* YmTweenProgressBar::Bar() {
    if (!m_BarImage) m_BarImage = Ref<Image>(GetNode()->Get<Image>());
    return m_BarImage ? m_BarImage->GetNode() : nullptr;
}

// On a node 200 wide, 25 percent gives a width of 50, and the height stays. Bar() is dereferenced
// unchecked, so callers test it first.
glm::vec2 YmTweenProgressBar::SizeFor(float percent) { return {GetNode()->Size().x * percent / 100, Bar()->Size().y}; }

void YmTweenProgressBar::SetPercent(float percent) {
    Percent = percent;
    if (Node* bar = Bar()) bar->SetSize(SizeFor(percent));
}

void YmTweenProgressBar::SetPercentWithDuration(float percent, float duration) {
    Percent = percent;
    if (Node* bar = Bar()) Tween::Size(*bar, SizeFor(percent), duration);
}

void YmTweenProgressBar::LateUpdate() {
    if (!OnPercentChangedDelegate || !Bar()) return;
    float width = GetNode()->Size().x;
    OnPercentChangedDelegate(width > 0 ? Bar()->Size().x / width * 100 : 0);
}
