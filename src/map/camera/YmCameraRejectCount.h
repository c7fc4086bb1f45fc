#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Rect.h"

#include <unordered_map>

class Animator;
class Camera;
class SpriteRenderer;

class YmCameraRejectDisable final : public Component { // what its node shows is never switched off
    COMPONENT(YmCameraRejectDisable)
};
class YmCameraRejectDisableAnimator final : public Component { // its node's animator isn't listed
    COMPONENT(YmCameraRejectDisableAnimator)
};
class YmCameraRejectShow final : public Component { // marks a picture that came back after a long absence
    COMPONENT(YmCameraRejectShow)
};

// On a map's camera: switches off the pictures and puppets that are far out of view, and on again before they are seen.
// It looks at a tenth of them in each frame, and switches on only what it switched off.
class YmCameraRejectCount final : public Component {
    COMPONENT(YmCameraRejectCount)
public:
    static constexpr int Order = 100; // after whoever moves the camera

    bool m_Enable = true;
    Ref<Node> m_World;       // it watches what lies below
    float m_ShowAniTime = 2; // seconds of a long absence
    std::vector<Ref<Animator>> m_CurrentAnimators;

    static bool IsRectIntersects(float left1, float top1, float right1, float bottom1, float left2, float top2, float right2,
                                 float bottom2);

    void Describe(Fields& f) override;
    void LateUpdate() override;

private:
    struct Hidden {
        Ref<Component> what;
        double longFrom; // real seconds
    };

    bool inited = false;
    int frameCount = 0;
    Box m_View; // in the last frame
    std::vector<Ref<SpriteRenderer>> m_CurrentRenderers;
    std::vector<Ref<Component>> m_MeshRenderers; // meshes and puppets: they have no box that is cheap to ask
    std::unordered_map<const Component*, Hidden> m_ItemCacheTime;

    void ScanSprites();
    void ScanMeshes();
    void Cull(std::size_t first, std::size_t step);
    bool Show(Component& what, bool shown); // true: it is back after a long absence
};
