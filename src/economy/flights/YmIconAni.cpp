#include "economy/flights/YmIconAni.h"

#include "engine/core/Random.h"
#include "engine/layout/Image.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Node.h"
#include "foundation/core/YmBezier.h"
#include "foundation/scene/YmAnimatorExt.h"

void YmIconAni::Describe(Fields& f) { f("animator", &m_Animator), f("animation", &m_AnimationName), f("speed", &Speed); }

void YmIconAni::Start() {
    if (m_Animator && !m_AnimationName.empty()) m_Animator->Play(m_AnimationName, Random::Shared().Value()); // not all in step
}

Task<> YmIconAni::Fly(glm::vec2 target, glm::vec2 control1, glm::vec2 control2, float delaySeconds, Ease ease) {
    Node& node = *GetNode();
    auto place = [&node, from = glm::vec2(node.WorldPosition()), size = node.Scale().x, ease, target, control1, control2, this](float t) {
        node.SetWorldPosition(YmBezier::Bezier4(from, control1, control2, target, ease.At(t)));
        if (m_Scale) node.SetScale({glm::vec2(std::lerp(size, *m_Scale, t)), 1});
    };
    if (delaySeconds > 0) co_await Seconds(delaySeconds);
    if (co_await Tween::Value(*this, 0.f, 1.f, 1 / Speed, place, Ease::Linear)) co_await NextFrame(); // it is seen on its target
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
