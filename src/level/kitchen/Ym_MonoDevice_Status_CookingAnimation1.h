#pragma once
#include "engine/scene/Component.h"

#include <glm/vec3.hpp>

class Ym_MonoDeviceTool;

// A figure of one device that walks from slot to slot of another while they cook, and home again: somebody with a kettle.
class Ym_MonoDevice_Status_CookingAnimation1 final : public Component {
    COMPONENT(Ym_MonoDevice_Status_CookingAnimation1)
public:
    bool EnableAnimation() const { return m_Status != Init || !m_DeviceToolList.empty(); } // away, or about to go
    void AddTargetTool(Ym_MonoDeviceTool& tool);

    void Describe(Fields& f) override;
    void Update() override;

private:
    enum Status { Init, MoveToTarget, Cooking, MoveToNextTarget, End };
    static constexpr float ShortStay = 0.75f; // seconds, while others wait

    std::string m_AniStart, m_AniStartLoop, m_AniStart2, m_AniEnd; // states of its animator: sets out, works, goes on, goes home
    std::vector<Ref<Ym_MonoDeviceTool>> m_DeviceToolList;          // still to come
    Ref<Ym_MonoDeviceTool> m_TargetTool;
    Status m_Status = Init;
    glm::vec3 m_From{0};
    float m_Tick = 0; // of the way, or seconds at work

    void Begin(Status status, const std::string& animation);
    void GoOn(Status way, const std::string& animation); // to the next in the list, or home
    bool Walk(glm::vec3 to, float speed);
    bool Done() const;
};
