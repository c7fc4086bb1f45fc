#pragma once
#include "engine/scene/Component.h"

class Image;

// A bar whose image is between Min and Max wide. Percentages run from 0 to 100 and aren't clamped.
class YmProgressBarImage : public Component {
    COMPONENT(YmProgressBarImage)
public:
    float Min = 0, Max = 100;
    float Percent = 0; // the last one asked for

    // `speed` is in whole animations a second, however long the way is.
    void SetPercent(float percent, bool immediately = false, float speed = 1);
    void SetPercentFill(float percent); // the image's fill amount and its width, at once

    void Describe(Fields& f) override;
    void Update() override;

protected:
    Node* Bar();

private:
    Ref<Image> m_BarImage; // none: the image on its own node
    bool m_UpdateProgress = false;
    float m_ProgressTarget = 0; // a width
    float m_AnimationSpeed = 1;
    float m_AnimationStep = -1; // width a frame; -1 until the first frame that takes time

    float WidthFor(float percent) const { return Min + (Max - Min) * percent / 100; }
    void SetWidth(float width);
};
