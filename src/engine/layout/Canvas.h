#pragma once
#include "engine/draw/Drawable.h"
#include "engine/scene/Node.h"

class Camera;

// The ground of a screen. It fills the view of its camera, about 1440 × 720 units of a hundredth of the world's.
// What lies on it is drawn as one, in tree order. A canvas inside another is a part of it that may have an order of its own.
class Canvas final : public Component, public ScopeChanger {
    COMPONENT(Canvas)
public:
    static constexpr int Order = -50; // right after the cameras
    static constexpr float Fits = -1;

    SortingLayer m_SortingLayer = SortingLayer::Default;
    int m_SortingOrder = 0;  // from -1 to 1000
    bool m_OwnOrder = false; // inside another canvas: its layer and order count
    float m_Match = Fits;    // 0: the design's width fills the screen, 1: its height; Fits: all of the design is seen
    Ref<Camera> m_Camera;    // none: the topmost that shows its node's layer

    Canvas& Root(); // the outermost one; a node's nearest is node->FindUp<Canvas>()
    bool IsRoot() const;
    Camera* GetCamera() const;

    void Describe(Fields& f) override;
    void Enter(DrawScope& scope) override;
    void OnAdded() override { Fit(); }
    void OnEnable() override;
    void LateUpdate() override { Fit(); }

private:
    void Fit();
};
