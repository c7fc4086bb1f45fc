#pragma once
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Animator;
class Picture;

// Flies its node along a curve. A flight that is cut short, as the node is switched off or destroyed, completes all the same.
class YmIconAni : public Component {
    COMPONENT(YmIconAni)
public:
    float Speed = 1; // flights a second

    Completion<> OnFlyToPosition(glm::vec3 target, glm::vec3 control, float delaySeconds, bool destroyOnFinish = true);
    void OnScaleAnimation(float scale); // reached at the landing

    void Describe(Fields& f) override;
    void Start() override;
    void Update() override;
    void OnDisable() override;

protected:
    Ref<Animator> m_Animator;
    std::string m_AnimationName;
    glm::vec2 m_BezierControllPoint1{0}, m_BezierControllPoint2{0};

    virtual float Along(float t) const { return t; }
    virtual void Arrive() { Finish(); }
    void Finish();

private:
    glm::vec2 m_BezierStartPoint{0}, m_BezierEndPoint{0};
    bool m_StartAni = false, m_WaitOneFrame = false, m_DestroyOnFinish = true;
    float m_AniTIme = 0, m_DelaySeconds = 0;
    std::optional<std::pair<float, float>> m_Scales; // at its start and at its end
    std::optional<Completion<>> m_Landed;            // while it is on its way, or opens
};

// A gift that gathers speed on a curve of two bends, and opens where it lands.
class YmGiftFly final : public YmIconAni {
    COMPONENT(YmGiftFly)
public:
    YmGiftFly() { m_AnimationName = "adgift_open_particle"; }

    Completion<> OnFlyToPosition(glm::vec3 target, glm::vec3 control1, glm::vec3 control2, float delaySeconds, float speed);
    void UpdateGiftSprite(Picture* picture);
    void Start() override {}

private:
    float Along(float t) const override { return t * t * t; }
    void Arrive() override { StartRoutine(PlayOpenGiftAnimation()); }
    Task<> PlayOpenGiftAnimation();
};
