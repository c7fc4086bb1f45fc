#pragma once
#include "foundation/core/YmSingleton.h"

#include <glm/vec2.hpp>

#include <array>

class Camera;

// Zooms the world map's camera by a pinch, or by the wheel without a touch screen, in a scene that calls it each frame.
class YmCameraZoomHandler final : public SingleTon<YmCameraZoomHandler> {
public:
    static constexpr float MazZoom = 2.2f, MinZoom = 0.7f; // of the fitted view; more shows more

    void UpdateCamera(Camera* camera);
    void SetEnbale(bool enable) { _bIsScaleAble = enable; }
    void Reset() { _bIsZoomAction = false; }
    static bool isValidScale(float scale) { return scale >= MinZoom && scale <= MazZoom; }
    void ZoomCamera(float offset); // pixels that the fingers have spread

private:
    Ref<Camera> _camera;
    bool _bIsScaleAble = true, _bIsZoomAction = false;
    std::array<glm::vec2, 2> _lastZoomPositions{};
};
