#pragma once
#include "engine/layout/CanvasGroup.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"

// For what appears without a clip of its own. Afterimage is the way out.
inline void FadeIn(Node& node) {
    constexpr float Seconds = 0.2f;
    node.GetOrAdd<CanvasGroup>()->m_Alpha = 0;
    Tween::Alpha(node, 1, Seconds);
}
