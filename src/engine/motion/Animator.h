#pragma once
#include "engine/motion/Motion.h"
#include "engine/motion/Pose.h"

// Names of animator parameters, as a number for code that keeps them: static constexpr AnimatorId Show = "Show";
struct AnimatorId {
    std::uint32_t hash = 2166136261u;
    constexpr AnimatorId(std::string_view name) {
        for (char c : name) hash = (hash ^ std::uint8_t(c)) * 16777619u;
    }
    constexpr AnimatorId(const char* name) : AnimatorId(std::string_view(name)) {}
    AnimatorId(const std::string& name) : AnimatorId(std::string_view(name)) {}
    bool operator==(const AnimatorId&) const = default;
};

// "Show", "!Warning", "count>=3 Show": all must hold.
class AnimatorConditions {
public:
    static std::optional<AnimatorConditions> Parse(std::string_view text);
    std::string Text() const { return m_Text; }

private:
    friend class Animator;
    struct One {
        AnimatorId id;
        char sign; // t(rue) f(alse) = < >
        int value;
    };
    std::string m_Text;
    std::vector<One> m_All;
};

// Moves the nodes below it by clips: it is always in one of its states.
//     <Animator entry="closed" triggers="Open">
//       <state name="closed"/> <state name="opening" clip="box_open" next="open"/> <state name="open"/>
//       <go from="closed" to="opening" when="Open"/>
//     </Animator>
class Animator final : public Component, public Moving {
    COMPONENT(Animator)
public:
    struct State {
        std::string name;
        Ref<AnimationClip> clip; // without one it is the clip of the same name, if there is one
        float speed = 1;
        std::string next; // at the clip's end
        void Describe(Fields& f) { f("name", &name), f("clip", &clip), f("speed", &speed), f("next", &next); }
    };
    struct Notice {
        enum class Kind { Entered, Ended, Left, Event } kind; // a looping state ends once, after its first round
        std::string state;
        const AnimationClip* clip = nullptr;
        std::string call, text; // of an event
        int visit = 0;
        bool early = false; // left before its end
    };

    bool Play(std::string_view state, float from = 0); // from this part of its clip; false, and an error, for an unknown one
    bool HasState(std::string_view name) const { return FindState(name); }
    const State* FindState(std::string_view name) const;
    const std::vector<State>& States() const { return m_States; }
    const std::string& StateName() const; // empty while inactive
    const AnimationClip* StateClip() const;
    bool StateEnded() const { return m_Head.Rounds() > 0; }

    float Speed() const { return m_Speed; }
    void SetSpeed(float speed) { m_Speed = speed; }
    void SetOnce(bool once) { m_Once = once; } // looping clips play one round

    void SetBool(AnimatorId id, bool value) { Set(id, value); }
    void SetInteger(AnimatorId id, int value) { Set(id, value); }
    void SetTrigger(AnimatorId id) { Set(id, true); } // waits until a way takes it
    void ResetTrigger(AnimatorId id) { Set(id, false); }
    bool GetBool(AnimatorId id) const { return GetInteger(id) != 0; } // of a trigger: whether it still waits
    int GetInteger(AnimatorId id) const;
    bool HasParameter(AnimatorId id) const;

    // Called in the animation phase, in the order in which things happen.
    Subscription Listen(std::function<void(const Notice&)> listener) { return m_Listeners.Add(std::move(listener)); }
    // True when this state ends, at once if it rests there; false when another is played, or the node goes or is deactivated.
    Completion<bool> End(std::string_view state);

    void Describe(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    const Pose* GetPose() const override { return &m_Pose; }
    Task<> Prepare(const TemplateClips& clips) override;

private:
    struct Go {
        std::string from, to; // from anywhere when empty
        AnimatorConditions when;
        bool atEnd = false; // waits for the end of the clip
        void Describe(Fields& f) { f("from", &from), f("to", &to), f("when", &when), f("atEnd", &atEnd); }
    };
    struct Parameter {
        AnimatorId id;
        bool trigger;
        int value;
    };
    struct Waiting {
        std::string state;
        int visit;  // the one that it waits for,
        bool begun; // or the last one before it
        Completion<bool> end;
    };

    // ---- authored
    std::string m_Entry; // the first state when empty
    float m_Speed = 1;
    bool m_Once = false, m_Unscaled = false;
    std::vector<std::string> m_Bools, m_Integers, m_Triggers;
    std::vector<State> m_States;
    std::vector<Go> m_Ways;

    // ---- at work
    mutable std::vector<Parameter> m_Parameters;
    Pose m_Pose;
    int m_State = -1, m_Visit = 0;
    Playhead m_Head;
    bool m_Stepping = false, m_Guarded = false;
    std::int64_t m_Played = 0; // in which frame: that one shows its first moment
    std::string m_Ordered;     // while it was inactive
    float m_OrderedFrom = 0;
    std::vector<Notice> m_Notices;
    std::vector<Waiting> m_Waiting;
    Listeners<const Notice&> m_Listeners;

    void Move(float seconds) override;
    void EndWaits();
    void Enter(int state, float from);
    bool TakeWay();
    void Report();
    void Report(const Notice& notice);
    void Tell(Notice::Kind kind, const AnimationClip::Event* event = nullptr);
    std::vector<Parameter>& Parameters() const;
    void Set(AnimatorId id, int value);
};
