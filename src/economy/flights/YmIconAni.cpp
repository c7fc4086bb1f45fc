#include "economy/flights/YmIconAni.h"

#include "engine/core/Random.h"
#include "engine/layout/Image.h"
#include "engine/scene/Node.h"
#include "foundation/scene/CurvedFlight.h"
#include "foundation/scene/YmAnimatorExt.h"

void YmIconAni::Describe(Fields& f) { f("animator", &m_Animator), f("animation", &m_AnimationName), f("speed", &Speed); }

void YmIconAni::Start() {
    if (m_Animator && !m_AnimationName.empty()) m_Animator->Play(m_AnimationName, Random::Shared().Value()); // not all in step
}

Task<> YmIconAni::Fly(glm::vec2 target, glm::vec2 control1, glm::vec2 control2, float delaySeconds, Ease ease) {
    if (delaySeconds > 0) co_await Seconds(delaySeconds);
    if (!Alive()) co_return;
    const CurvedFlight flight{.to = target, .seconds = 1 / Speed, .bends = {control1, control2}, .scale = m_Scale, .ease = ease};
    if (co_await flight.Start(*GetNode())) co_await NextFrame(); // it is seen on its target
}

// It goes on when its waiter is stopped, or the icon would hang there.
Completion<> YmIconAni::OnFlyToPosition(glm::vec2 target, glm::vec2 control, float delaySeconds, bool destroyOnFinish) {
    Completion<> landed;
    Go([=, self = Ref<YmIconAni>(this)]() mutable -> Task<> {
        co_await self->Fly(target, control, control, delaySeconds, Ease::Linear);
        if (destroyOnFinish) self->GetNode()->Destroy();
        landed.Set();
    }).Forget();
    return landed;
}

Task<> YmGiftFly::OnFlyToPosition(glm::vec2 target, glm::vec2 control1, glm::vec2 control2, float delaySeconds, float speed) {
    Speed = speed;
    co_await Fly(target, control1, control2, delaySeconds, Ease::InCubic);
    if (m_Animator) co_await YmAnimatorExt::PlayAsync(*m_Animator, m_AnimationName);
    GetNode()->Destroy();
}

void YmGiftFly::UpdateGiftSprite(Picture* picture) {
    if (Node* gift = GetNode()->Find("content/gift")) gift->GetOrAdd<Image>()->SetPicture(picture);
}
