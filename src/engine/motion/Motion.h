#pragma once
#include "engine/core/Object.h"
#include "engine/motion/Tween.h"

class AnimationClip;
class Pose;

// What a template hands to those who move in it.
struct TemplateClips {
    std::string file;
    std::vector<Ref<AnimationClip>> own; // that stand in it
};

// A component that moves by itself, in the frame's animation phase, while it is enabled.
//     void OnEnable() override { StartMoving(); }
//     void OnDisable() override { StopMoving(); }
class Moving {
public:
    virtual ~Moving() { StopMoving(); }
    virtual const Pose* GetPose() const { return nullptr; }     // what its clips do at present
    virtual Task<> Prepare(const TemplateClips&) { co_return; } // once, in its template

protected:
    void StartMoving();
    void StopMoving();

private:
    friend class Motion;
    virtual void Move(float seconds) = 0;
    bool m_Listed = false;
};

// The animation phase of a frame: tweens first, then components as they were switched on.
class Motion {
public:
    static void Later(std::function<void()> call); // in the next animation phase, or still in this one

private:
    friend class Moving;
    friend class Tween;
    friend class Instances;
    Motion();
    static Motion& The();
    void Step();

    Subscription m_Step;
    std::vector<Tween> m_Tweens;
    std::vector<Moving*> m_Moving;
    std::vector<std::function<void()>> m_Later;
};
