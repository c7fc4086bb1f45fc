#pragma once
#include "engine/motion/Ease.h"
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Animator;
class Picture;

// Flies its node along a curve. Where the node goes on its way, the flight is over too.
class YmIconAni : public Component {
    COMPONENT(YmIconAni)
public:
    float Speed = 1; // flights a second

    Completion<> OnFlyToPosition(glm::vec2 target, glm::vec2 control, float delaySeconds, bool destroyOnFinish = true);
    void OnScaleAnimation(float scale) { m_Scale = scale; } // reached at the landing

    void Describe(Fields& f) override;
    void Start() override;

protected:
    Ref<Animator> m_Animator;
    std::string m_AnimationName;

    Task<> Fly(glm::vec2 target, glm::vec2 control1, glm::vec2 control2, float delaySeconds, Ease ease);

private:
    std::optional<float> m_Scale;
};

// A gift that gathers speed on a curve of two bends, and opens where it lands.
class YmGiftFly final : public YmIconAni {
    COMPONENT(YmGiftFly)
public:
    YmGiftFly() { m_AnimationName = "adgift_open_particle"; }

    Task<> OnFlyToPosition(glm::vec2 target, glm::vec2 control1, glm::vec2 control2, float delaySeconds, float speed);
    void UpdateGiftSprite(Picture* picture);
    void Start() override {}
};
