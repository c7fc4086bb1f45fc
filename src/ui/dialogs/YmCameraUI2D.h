#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

#include <glm/vec2.hpp>

class Camera;

#define CAMERA_FITS(X) X(FitAuto, 0) X(FitWidth, 1) X(FitHeight, 2) // FitAuto: whichever shows all of the design
NAMED_ENUM(YmCameraUI2DFitType, CAMERA_FITS)

// Fits the interface's camera to a design size, and keeps it right when the screen changes.
class YmCameraUI2D final : public Component {
    COMPONENT(YmCameraUI2D)
public:
    static constexpr int Order = -110; // before whoever asks the camera

    glm::vec2 _DesignResolution{720, 1440};
    float _DesiredHeight = 100; // design pixels a unit

    YmCameraUI2DFitType mCameraFitType() const { return _CameraFitType; }
    void SetCameraFitType(YmCameraUI2DFitType type);
    Camera* GetCamera();
    void UpdateCamera();

    void Describe(Fields& f) override;
    void Awake() override { UpdateCamera(); }
    void Update() override;

private:
    YmCameraUI2DFitType _CameraFitType = YmCameraUI2DFitType::FitAuto, currentFitType = YmCameraUI2DFitType::FitAuto;
    glm::ivec2 resolution{0}; // the screen's, last applied
    Ref<Camera> m_Camera;
};
