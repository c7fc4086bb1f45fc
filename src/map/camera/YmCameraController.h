#pragma once
#include "foundation/scene/YmCamera2DFit.h"

class UIEventMask;

// Moves the camera of its node over a map: it sticks to the finger, slides on, springs back at the edges, follows a node
// and glides to a place. Every map's camera is this class; those that derive from it only set its fields.
class YmCameraController : public Component, public YmCameraLimits {
    COMPONENT(YmCameraController)
public:
    static constexpr int Order = -60;                     // before the canvases, which place themselves in front of their cameras
    using UpdateBoundsAction = std::function<void(Box&)>; // enlarges the box by all that the camera may show

    // ---- what kind of camera it is
    bool m_OutRect = true;        // it can be dragged beyond its bounds, and eases back
    float m_Give = 0;             // units: it stops so far before the map's edge, and yields no more than that. 0: without end
    bool m_ReadsInput = false;    // it steps itself; else an input controller calls UpdateCamera
    bool m_PinsNarrowMap = false; // a map narrower than the view keeps it at x = 0
    bool m_JumpKeepsY = false;    // SetCameraPosition moves it sideways only
    bool m_DragEndsFollow = true;

    // ---- what others set
    bool EventEnable = true;     // false freezes it
    bool IsScrollDraged = false; // a list of the interface has the finger
    std::function<void()> TouchDownCallback;
    Ref<Node> target;        // that it follows
    bool mCameraAni = false; // smoothly

    float leftBound = 0, rightBound = 0, bottomBound = 0, topBound = 0; // of the camera's centre

    static YmCameraController* Instance(); // the world map's

    Camera* CachedCamera();
    YmCamera2DFit* Fit() const;
    bool Glides() const { return mMoveToTarget; }
    glm::vec2 Clamp(glm::vec2 place) const; // into the bounds

    void UpdateCamera(Camera* camera); // one frame; without a camera, its own
    void OnTouchedScreen();
    void ClearTouchDown();

    void SetCameraPosition(glm::vec2 position);
    void MoveToLocation(glm::vec2 position); // glides sideways; replaces a glide that runs
    void MoveToLocation(const Node& node);   // to the middle of what it shows
    Task<> Arrival();                        // of a glide
    void FollowTarget(Node* node, bool needAnimation);

    void SetUpdateBoundsAction(UpdateBoundsAction action) { m_UpdateBoundsAction = std::move(action); }
    const UpdateBoundsAction& GetUpdateBoundsAction() const { return m_UpdateBoundsAction; }
    void OnUpdateCameraBound(bool updateIm) override; // unless forced, at most once a second

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    void Start() override;
    void LateUpdate() override;

private:
    Ref<Camera> m_CachedCamera;
    Ref<UIEventMask> _uiEventMask;
    UpdateBoundsAction m_UpdateBoundsAction;
    glm::vec2 m_Room{0};    // between the bounds and the edge
    double updateTick = -1; // real seconds

    bool mTouchedDown = false, mMouseMove = false;
    glm::vec2 mMousePositonDefault{0}; // where on the screen the touch began
    glm::vec2 mCameraPositon{0};       // the point of the world that the finger holds
    glm::vec2 CameraDirP{0};           // trails the finger on the screen
    glm::vec2 CameraDir{0};            // the finger's lead over it: the slide after the release

    bool mMoveToTarget = false;
    glm::vec2 mTargetPosition{0};

    glm::vec2 currentVelocity{0}, currentVelocityT{0}; // of a glide or a pursuit; of the way back into the bounds
    glm::vec2 CameraDirCurrentVelocity{0};

    void Release();
    void ShowMask(bool shown);
    void Drag(Camera& camera);
    void Roam(Node& camera);
    void Glide(Node& camera);
    glm::vec2 Yield(glm::vec2 place) const;
    glm::vec2 Slide(float seconds);
    glm::vec2 Rebound(glm::vec2 place, float seconds);
};
