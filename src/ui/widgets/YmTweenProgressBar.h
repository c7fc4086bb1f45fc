#pragma once
#include "engine/scene/Component.h"

#include <functional>

class Image;

// A bar whose image is stretched to a part of the bar's own width. Percentages run from 0 to 100.
class YmTweenProgressBar : public Component {
    COMPONENT(YmTweenProgressBar)
public:
    float Percent = 0;                                           // the last one asked for
    std::function<void(float percent)> OnPercentChangedDelegate; // hears after each frame what is shown

    void SetPercent(float percent);
    void SetPercentWithDuration(float percent, float duration);

    void Describe(Fields& f) override;
    void LateUpdate() override;

private:
    Ref<Image> m_BarImage; // none: the image on its own node
    Node* Bar();
    glm::vec2 SizeFor(float percent);
};
