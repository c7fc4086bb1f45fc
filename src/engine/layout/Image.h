#pragma once
#include "engine/core/Enum.h"
#include "engine/layout/Graphic.h"

#define IMAGE_FILLS(X) X(Whole, 0) X(Sideways, 1) X(Upwards, 2) X(Round, 3)
NAMED_ENUM(ImageFill, IMAGE_FILLS)

// A picture on a canvas. Pictures with slices stretch by nine parts.
class Image final : public Graphic {
    COMPONENT(Image)
public:
    Ref<Picture> m_Picture;                 // none: nothing is seen
    bool m_Plain = false;                   // a plain rectangle in its colour, without a picture
    bool m_KeepAspect = false;              // fits into the rectangle, in the middle, without being stretched
    ImageFill m_FillWay = ImageFill::Whole; // Round starts at the top and goes clockwise
    float m_FillAmount = 1;                 // 0 to 1

    void SetPicture(Picture* picture) { m_Picture = Ref<Picture>(picture), ++m_Requests; }
    void SetNativeSize(); // the rectangle takes the picture's size

    // For who loads a picture for it: a later request, or a picture set meanwhile, outdates theirs.
    int NewRequest() { return ++m_Requests; }
    bool IsLatest(int request) const { return request == m_Requests; }

    void Describe(Fields& f) override;

protected:
    void Build(Mesh& mesh) override;
    bool Changed() const override;

private:
    int m_Requests = 0;
    struct Look {
        const Picture* picture = nullptr;
        bool plain = false, keepAspect = false;
        ImageFill fill = ImageFill::Whole;
        float amount = 1;
        bool operator==(const Look&) const = default;
    } m_Built;
    Look Now() const { return {m_Picture.Get(), m_Plain, m_KeepAspect, m_FillWay, m_FillAmount}; }
    void BuildRound(Mesh& mesh, Box area) const;
};
