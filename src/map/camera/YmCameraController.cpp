/*
 * Steers a map's camera frame by frame. UpdateCamera first lets go of an ended touch, then chooses
 * one path: Drag while the finger holds the map, Glide towards an asked-for place, or Roam, which
 * follows a target and lets the last slide run out. All three write the node's position and share
 * CameraDir, the finger's lead, which Drag measures and Slide uses up. The bounds come from
 * OnUpdateCameraBound, at Start, at touches and when a caller asks, and Clamp and Rebound bring
 * places back into them.
 */
#include "map/camera/YmCameraController.h"

#include "engine/frame/Time.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/motion/Spring.h"
#include "engine/scene/Fields.h"
#include "foundation/scene/YmGameUtil.h"
#include "map/camera/MapInputController.h"
#include "map/camera/UIEventMask.h"
#include "ui/touch/YmCanvasEvent.h"
#include "ui/touch/YmUIButton.h"

namespace {
constexpr float DragPixels = 10;                          // from a touch to a drag
// A lead of 200 pixels, as from an arrow key, moves the camera by up to 0.2 units in a 60th of a
// second.
constexpr float SlidePerPixel = 0.001f;                   // units a 60th of a second, for each pixel of the finger's lead
constexpr float LeadPerNotch = 250, LeadOfArrowKey = 200; // wheel and keys push the map as a finger with this lead would
constexpr float Arrived = 0.1f;                           // units from a glide's end
constexpr float QuickSeconds = 0.1f, TravelSeconds = 0.5f;

// On a map smaller than the view the bounds cross; the lower one is asked first.
float Between(float value, float low, float high) { return value < low ? low : value > high ? high : value; }

glm::vec2 Smooth(glm::vec2 from, glm::vec2 to, glm::vec2& velocity, float seconds) {
    return {SmoothDamp(from.x, to.x, velocity.x, seconds, Time::Delta()), SmoothDamp(from.y, to.y, velocity.y, seconds, Time::Delta())};
}

glm::vec2 Pointer() { return Input::Touches().empty() ? Input::MousePosition() : Input::Touches().front().position; }

bool MouseIsOverList() { return Events::GetEventHandler<ScrollHandler>(EventSystem::HitTest(Input::MousePosition()).node.Get()); }

float PushedByWheelAndKeys(float lead) {
    // Both keys held give 0 and leave the choice to the wheel. Left counts as a positive lead
    // because the slide is later subtracted from the camera's place.
    if (int way = Input::KeyHeld(Key::Left) - Input::KeyHeld(Key::Right)) return float(way) * LeadOfArrowKey;
    return Input::Wheel() == 0 || MouseIsOverList() ? lead : lead + Input::Wheel() * LeadPerNotch;
}
} // namespace

YmCameraController* YmCameraController::Instance() {
    return YmGameUtil::GetComponentInScene<YmCameraController>([](auto& one) { return !one.m_ReadsInput; }, true);
}

Camera* YmCameraController::CachedCamera() {
    if (!m_CachedCamera) m_CachedCamera = GetNode()->Get<Camera>();
    return m_CachedCamera.Get();
}

YmCamera2DFit* YmCameraController::Fit() const { return GetNode()->Get<YmCamera2DFit>(); }

void YmCameraController::Describe(Fields& f) {
    f("m_OutRect", &m_OutRect), f("m_Give", &m_Give), f("target", &target), f("m_ReadsInput", &m_ReadsInput);
    f("m_PinsNarrowMap", &m_PinsNarrowMap), f("m_JumpKeepsY", &m_JumpKeepsY), f("m_DragEndsFollow", &m_DragEndsFollow);
}

void YmCameraController::OnEnable() { Service<YmCameraLimits>::Set(this); }

void YmCameraController::OnDisable() {
    // Another camera may have registered since; its entry must stay.
    if (Service<YmCameraLimits>::Get() == this) Service<YmCameraLimits>::Set(nullptr);
    Release();
}

void YmCameraController::Start() {
    if (!m_ReadsInput)
        for (auto* input : Scene::FindAll<MapInputController>(Search::All)) input->SetSCameraController(this);
    OnUpdateCameraBound(false);
}

void YmCameraController::LateUpdate() {
    if (m_ReadsInput && CachedCamera()) UpdateCamera(CachedCamera());
}

// ---------------------------------------------------------------- bounds

void YmCameraController::OnUpdateCameraBound(bool updateIm) {
    if (!updateIm && Time::RealSeconds() <= updateTick) return;
    updateTick = Time::RealSeconds() + 1;
    Camera* camera = CachedCamera();
    if (!camera) {
        if (!m_ReadsInput) MapInputController::ReportNoCamera();
        return;
    }
    Box map;
    if (m_UpdateBoundsAction) m_UpdateBoundsAction(map);
    glm::vec2 half{camera->m_Size * camera->Aspect(), camera->m_Size};
    // On a map from -20 to 20 with half a view of 5 and m_Give 2, the room is 2 and the bounds are
    // -13 and 13. A map smaller than the view gets no room.
    m_Room = glm::clamp(map.Size() * 0.5f - half, 0.f, m_Give);
    half += m_Room;
    leftBound = map.min.x + half.x;
    rightBound = map.max.x - half.x;
    bottomBound = map.min.y + half.y;
    topBound = map.max.y - half.y;
    if (m_PinsNarrowMap && leftBound > rightBound) leftBound = rightBound = 0;
    if (!m_ReadsInput) return;
    if (leftBound > rightBound) leftBound = rightBound = (leftBound + rightBound) / 2; // or it would tremble between them
    if (bottomBound > topBound) bottomBound = topBound = (bottomBound + topBound) / 2;
}

glm::vec2 YmCameraController::Clamp(glm::vec2 place) const {
    return {Between(place.x, leftBound, rightBound), Between(place.y, bottomBound, topBound)};
}

// ---------------------------------------------------------------- what others ask for

void YmCameraController::SetCameraPosition(glm::vec2 position) {
    if (!CachedCamera()) return;
    Node& camera = *CachedCamera()->GetNode();
    if (m_JumpKeepsY) position.y = camera.WorldPosition().y;
    // The bounds aren't asked here; if the place lies outside them, the next Roam or Glide brings
    // it back.
    camera.SetWorldPosition(position);
    CameraDir = CameraDirCurrentVelocity = glm::vec2(0); // what is left of a slide would carry it off again
}

// Only notes the goal; UpdateCamera does the gliding, so nothing moves while EventEnable is false.
void YmCameraController::MoveToLocation(glm::vec2 position) {
    mTargetPosition = position;
    mMoveToTarget = true;
}

void YmCameraController::MoveToLocation(const Node& node) { MoveToLocation(glm::vec2(YmGameUtil::Instance().GetTransformCenterV3(node))); }

// Ends as well when the camera itself is gone, so the waiter must not take arrival for granted.
Task<> YmCameraController::Arrival() {
    co_await Until([this] { return !Alive() || !Glides(); });
}

void YmCameraController::FollowTarget(Node* node, bool needAnimation) {
    target = node;
    mCameraAni = needAnimation;
}

// ---------------------------------------------------------------- the finger

void YmCameraController::OnTouchedScreen() {
    CameraDirP = mMousePositonDefault = Pointer();
    mMouseMove = false;
    mTouchedDown = true;
    if (TouchDownCallback) TouchDownCallback();
    OnUpdateCameraBound(false);
}

void YmCameraController::ClearTouchDown() {
    mMouseMove = mTouchedDown = false;
    OnUpdateCameraBound(false);
}

void YmCameraController::Release() {
    ShowMask(false);
    // CameraDir is left alone: it is the slide that goes on after the release.
    mTouchedDown = IsScrollDraged = false;
}

void YmCameraController::ShowMask(bool shown) {
    if (shown && !_uiEventMask) _uiEventMask = Scene::Find<UIEventMask>(Search::All);
    if (_uiEventMask) _uiEventMask->GetNode()->SetActive(shown);
}

// ---------------------------------------------------------------- one frame

void YmCameraController::UpdateCamera(Camera* camera) {
    if (!camera) camera = CachedCamera() ? CachedCamera() : Camera::Main();
    if (!camera) return MapInputController::ReportNoCamera();

    auto& util = YmGameUtil::Instance();
    bool held = !Input::Touches().empty() || Input::MouseHeld(); // a touch that is cancelled never comes up
    // Comes before the EventEnable test, so that a frozen camera still drops its mask and its
    // touch.
    if (util.IsTouchUp() || !held || YmCanvasEvent::AnyActive()) Release();
    if (!EventEnable) return;
    if (mTouchedDown && !IsScrollDraged && !mMoveToTarget && !YmUIButton::PointerDownInUIButton()) return Drag(*camera);

    mMouseMove = false;
    if (util.IsTouchDown() && !YmCanvasEvent::AnyActive()) {
        util.TouchDown();
        OnTouchedScreen();
    }
    if (!mMoveToTarget && !target && !YmCanvasEvent::AnyActive()) CameraDir.x = PushedByWheelAndKeys(CameraDir.x);
    if (mMoveToTarget) Glide(*camera->GetNode());
    else Roam(*camera->GetNode());
}

void YmCameraController::Drag(Camera& camera) {
    glm::vec2 finger = Pointer();
    // Measured before the trailing point catches up, or part of the lead would be lost.
    CameraDir = finger - CameraDirP;
    CameraDirP = Smooth(CameraDirP, finger, CameraDirCurrentVelocity, QuickSeconds);

    glm::vec2 way = glm::abs(finger - mMousePositonDefault);
    if (mMouseMove) {
        // Moves the camera so that the held point lies under the finger again: with the camera at
        // 5, the held point at 8 and the finger now over 7, it goes to 6.
        glm::vec2 place = glm::vec2(camera.GetNode()->WorldPosition()) + mCameraPositon - camera.ToWorld(finger);
        camera.GetNode()->SetWorldPosition(m_OutRect ? Yield(place) : Clamp(place));
    } else if (way.x > DragPixels || way.y > DragPixels) {
        ShowMask(true);
        mMouseMove = true;
        YmGameUtil::Instance().TouchMove();
        // The point is gripped here and not at the touch, or the map would leap by the pixels
        // already gone.
        mCameraPositon = camera.ToWorld(finger);
    } else {
        CameraDir = CameraDirCurrentVelocity = glm::vec2(0); // a tap with a trembling finger leaves the map where it is
    }
    // Runs for a still finger too, so a mere touch ends the pursuit.
    if (m_DragEndsFollow) target = nullptr;
}

void YmCameraController::Roam(Node& camera) {
    float scale = Fit() ? Fit()->CameraScale() : 1;
    glm::vec2 place = camera.WorldPosition();
    if (target) {
        glm::vec2 goal = target->WorldPosition();
        place = mCameraAni ? Clamp(Smooth(place, goal, currentVelocity, TravelSeconds * scale)) : goal;
    }
    // Subtracted, because a finger that moves right pulls the map right and the camera left.
    camera.SetWorldPosition(Rebound(place - Slide(QuickSeconds * scale), QuickSeconds * scale));
}

void YmCameraController::Glide(Node& camera) {
    glm::vec2 place = camera.WorldPosition();
    // With the goal's height replaced by the camera's own, the glide runs sideways only.
    mTargetPosition.y = place.y;
    place = Clamp(Smooth(place, mTargetPosition, currentVelocity, TravelSeconds)) - Slide(QuickSeconds);
    place.y = Clamp(place).y;
    place = Rebound(place, QuickSeconds);
    camera.SetWorldPosition(place);

    bool crossed = leftBound > rightBound; // no place is within such bounds, so there is nowhere to go
    // Measured to the goal within the bounds: with a goal at 20 and a right bound of 13, the glide
    // ends once it is nearer than 0.1 to 13, where 20 would never be reached.
    glm::vec2 left = glm::abs(place - glm::vec2(Clamp(mTargetPosition).x, mTargetPosition.y));
    if (!crossed && (left.x >= Arrived || (left.y >= Arrived && bottomBound <= topBound))) return;
    mMoveToTarget = false;
    currentVelocity = glm::vec2(0);
}

// Beyond its bounds the map follows the finger less and less.
glm::vec2 YmCameraController::Yield(glm::vec2 place) const {
    if (m_Give <= 0) return place;
    // With m_Give and m_Room at 2, a pull of 2 beyond the bound yields 1 and a pull of 18 yields
    // 1.8; m_Room itself is never reached.
    glm::vec2 inside = Clamp(place), beyond = place - inside;
    return inside + m_Room * beyond / (glm::abs(beyond) + m_Give);
}

// How far the map slides in this frame; less in each.
glm::vec2 YmCameraController::Slide(float seconds) {
    CameraDir = Smooth(CameraDir, glm::vec2(0), CameraDirCurrentVelocity, seconds);
    // Scaled by the frame's length, so that at half the frame rate each step is twice as long.
    return CameraDir * SlidePerPixel * (Time::Delta() / Time::FixedStep);
}

glm::vec2 YmCameraController::Rebound(glm::vec2 place, float seconds) {
    glm::vec2 inside = Clamp(place);
    if (!m_OutRect) return inside;
    // Even a fast slide can't pass the room left before the edge.
    if (m_Give > 0) place = glm::clamp(place, inside - m_Room, inside + m_Room);
    for (int axis : {0, 1})
        if (place[axis] != inside[axis])
            place[axis] = SmoothDamp(place[axis], inside[axis], currentVelocityT[axis], seconds, Time::Delta());
    return place;
}
