#pragma once
#include "engine/draw/Camera.h"

// Marks the one camera that draws the interface.
class UIMainCamera final : public Component {
    COMPONENT(UIMainCamera)
public:
    static Camera* UICamera(); // none until one is there
    void Awake() override;
};

// Has every canvas of its node and below it drawn by that camera.
class UIMainCameraAttach final : public Component {
    COMPONENT(UIMainCameraAttach)
public:
    void Awake() override;
};

// A canvas that keeps its own camera all the same.
class UIMainCameraAttachIgnore final : public Component {
    COMPONENT(UIMainCameraAttachIgnore)
};
