#include "economy/flights/YmIconAni.h"

#include "engine/core/Random.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/layout/Image.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmBezier.h"
#include "foundation/scene/YmAnimatorExt.h"

void YmIconAni::Describe(Fields& f) { f("animator", &m_Animator), f("animation", &m_AnimationName), f("speed", &Speed); }

void YmIconAni::Start() {
    if (m_Animator && !m_AnimationName.empty()) m_Animator->Play(m_AnimationName, Random::Shared().Value()); // not all in step
}

Completion<> YmIconAni::OnFlyToPosition(glm::vec3 target, glm::vec3 control, float delaySeconds, bool destroyOnFinish) {
    m_BezierStartPoint = GetNode()->WorldPosition();
    m_BezierControllPoint1 = m_BezierControllPoint2 = control;
    m_BezierEndPoint = target;
    m_DelaySeconds = delaySeconds;
    m_AniTIme = 0;
    m_WaitOneFrame = false;
    m_DestroyOnFinish = destroyOnFinish;
    m_StartAni = true;
    Completion<> landed = m_Landed.emplace();
    if (!Running()) OnDisable();
    return landed;
}

void YmIconAni::OnScaleAnimation(float scale) { m_Scales = {GetNode()->Scale().x, scale}; }

void YmIconAni::Update() {
    if (!m_StartAni) return;
    if (m_DelaySeconds > 0) {
        m_DelaySeconds -= Time::Delta();
        return;
    }
    m_AniTIme = std::max(0.f, m_AniTIme + Time::Delta() * Speed);
    if (m_AniTIme > 1 && std::exchange(m_WaitOneFrame, true)) { // it was seen on its target
        m_StartAni = false;
        return Arrive();
    }
    m_AniTIme = std::min(m_AniTIme, 1.f);
    GetNode()->SetWorldPosition(
        YmBezier::Bezier4(m_BezierStartPoint, m_BezierControllPoint1, m_BezierControllPoint2, m_BezierEndPoint, Along(m_AniTIme)));
    if (m_Scales) GetNode()->SetScale({glm::vec2(std::lerp(m_Scales->first, m_Scales->second, m_AniTIme)), 1});
}

void YmIconAni::Finish() {
    Ref<YmIconAni> kept(this);
    auto landed = std::exchange(m_Landed, {});
    if (m_DestroyOnFinish) GetNode()->Destroy();
    if (landed) landed->Set();
}

// Not inside the call that takes a whole tree apart.
void YmIconAni::OnDisable() {
    m_StartAni = false;
    if (m_Landed) Frame::AtEnd([flier = Ref<YmIconAni>(this)] { flier->Finish(); });
}

// ---------------------------------------------------------------- gifts

Completion<> YmGiftFly::OnFlyToPosition(glm::vec3 target, glm::vec3 control1, glm::vec3 control2, float delaySeconds, float speed) {
    Completion<> landed = YmIconAni::OnFlyToPosition(target, control1, delaySeconds);
    m_BezierControllPoint2 = control2;
    Speed = speed;
    return landed;
}

void YmGiftFly::UpdateGiftSprite(Picture* picture) {
    if (Node* gift = GetNode()->Find("content/gift")) gift->GetOrAdd<Image>()->SetPicture(picture);
}

Task<> YmGiftFly::PlayOpenGiftAnimation() {
    if (m_Animator) co_await YmAnimatorExt::PlayAsync(*m_Animator, m_AnimationName);
    Finish();
}
