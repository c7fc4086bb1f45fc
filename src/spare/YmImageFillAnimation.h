#pragma once
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class Image;

// Fills the image on its node, at once or over a while. Amounts outside 0 to 1 are ignored.
class YmImageFillAnimation final : public Component {
    COMPONENT(YmImageFillAnimation)
public:
    Image* TargetImage();
    void AnimationToFillAmount(float fillAmount, float duration, std::function<void()> complete = {}, Ease ease = Ease::OutQuad);
    void SetFillAmount(float fillAmount); // ends a running animation without its callback

private:
    Ref<Image> m_TargetImage;
    Tween m_Animation;
};
