#pragma once
#include "engine/motion/Motion.h"
#include "engine/motion/Pose.h"

// A figure of pictures that clips move, and that flows from one into the next.
//     <Puppet clips="idle walk happy" play="idle"/>
class Puppet final : public Component, public Moving {
    COMPONENT(Puppet)
public:
    struct Notice {
        enum class Kind { Started, Completed, Event, Ended } kind; // completed: each round; ended: it won't be seen again
        std::string clip;
        std::string call = {}, text = {}; // of an event
    };

    void Clear();                                         // at once back to its own pose, if nothing else is played
    bool Play(std::string_view clip, bool loop = false);  // instead of all else; false, and an error, for an unknown one
    bool Queue(std::string_view clip, bool loop = false); // when the present round is over
    std::string_view Playing() const { return m_Head.Clip() ? std::string_view(m_Head.Clip()->Name()) : std::string_view(); }

    const std::vector<Ref<AnimationClip>>& Clips() const { return m_Clips; } // in authored order
    void SetMix(std::string from, std::string to, float seconds);            // how long one flows into the other

    // Called in the animation phase, in the order in which things happen.
    Subscription Listen(std::function<void(const Notice&)> listener) { return m_Listeners.Add(std::move(listener)); }

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override { StopMoving(); }
    const Pose* GetPose() const override { return &m_Pose; }
    Task<> Prepare(const TemplateClips& clips) override;

private:
    struct Entry {
        Ref<AnimationClip> clip;
        bool loop = false;
    };
    struct Mix {
        std::string from, to;
        float seconds = 0;
        void Describe(Fields& f) { f("from", &from), f("to", &to), f("seconds", &seconds); }
    };

    // ---- authored
    std::vector<Ref<AnimationClip>> m_Clips;
    std::string m_First; // loops from the beginning
    float m_Speed = 1, m_UsualMix = 0.2f;
    std::vector<Mix> m_Mixes;

    // ---- at work
    Pose m_Pose;
    Playhead m_Head;
    bool m_Loops = false, m_Cleared = false;
    std::string m_Before; // what it played last
    std::vector<Entry> m_Queue;
    std::int64_t m_Played = 0;
    std::vector<Notice> m_Notices;
    Listeners<const Notice&> m_Listeners;

    void Move(float seconds) override;
    AnimationClip* Find(std::string_view name) const;
    void Begin(const Entry& entry);
    void Leave();
    float MixTo(const std::string& clip) const;
};
