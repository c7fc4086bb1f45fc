#pragma once
#include "engine/draw/Camera.h"

// Whoever keeps a camera within a map. Its limits follow the fitted view.
class YmCameraLimits {
public:
    virtual ~YmCameraLimits() = default;
    virtual void OnUpdateCameraBound(bool now) = 0;
};

// Fits the camera of its node to the design's size, whatever the screen is.
class YmCamera2DFit final : public Component {
    COMPONENT(YmCamera2DFit)
public:
    static constexpr int Order = -100;
#define CAMERA_FIT_TYPES(X) X(FitAuto, 0) X(FitWidth, 1) X(FitHeight, 2)
    enum class CameraFitType { CAMERA_FIT_TYPES(NAMED_ENUM_MEMBER) };

    glm::vec2 _DesignResolution{1440, 720};
    int _DesiredHeight = 100; // pixels a unit

    Camera* GetCamera() const { return m_Camera.Get(); }
    float DefaultCameraOrthographicSize() const { return _defaultCameraOrthographicSize; }
    float CameraScale() const { return m_CameraScale_Target; }
    void SetCameraScale(float scale) { m_CameraScale_Target = scale; }
    CameraFitType mCameraFitType() const { return _CameraFitType; }
    void SetCameraFitType(CameraFitType type); // fits at once

    // Nobody ever asks for the way back, so these change nothing.
    void ScaleCamera(float, float) {}
    void ScaleToDefault(float) {}

    void UpdateCamera();         // how much it sees
    void UpdateCameraViewport(); // where on the screen

    void Start() override;
    void Update() override;
    void Describe(Fields& f) override;

private:
    CameraFitType _CameraFitType = CameraFitType::FitAuto;
    float m_CameraScale = 1, m_CameraScale_Target = 1, CameraScaleVelocity = 0, CameraScaleDuration = 0.3f;
    float _defaultCameraOrthographicSize = 0; // before the scale
    glm::vec2 resolution{0};                  // at the last fit
    CameraFitType currentFitType = CameraFitType::FitAuto;
    Ref<Camera> m_Camera;
};
inline constexpr EnumMember CameraFitType_members[] = {CAMERA_FIT_TYPES(NAMED_ENUM_ENTRY)};
constexpr std::span<const EnumMember> MembersOf(YmCamera2DFit::CameraFitType) { return CameraFitType_members; }
