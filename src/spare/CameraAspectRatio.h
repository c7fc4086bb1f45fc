#pragma once
#include "engine/scene/Component.h"

// Keeps the picture of its node's camera in one shape, between bars.
class CameraAspectRatio final : public Component {
    COMPONENT(CameraAspectRatio)
public:
    float targetAspect = 2; // width over height

    void UpdateCameraViewport();

    void Describe(Fields& f) override;
    void Start() override { UpdateCameraViewport(); }
};
