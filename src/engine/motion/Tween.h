#pragma once
#include "engine/frame/Task.h"
#include "engine/motion/Ease.h"
#include "engine/pictures/Colour.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

class Node;

// A value on its way, from what it is when the tween begins:
//     Tween::Scale(*icon, 1.3f, 0.2f, Ease::OutBack).Then([] { ... });
//     if (!co_await Tween::Fill(*bar, 0.8f, 0.5f)) co_return; // false: stopped, or the bar is gone
// Several may run on one target, and all act. A dead target ends its tweens without a call.
class Tween {
public:
    Tween() = default;

    // ---- in the parent's space, unless it says otherwise
    static Tween Move(Node& node, glm::vec2 to, float seconds, Ease ease = Ease::OutQuad);
    static Tween MoveAnchored(Node& node, glm::vec2 to, float seconds,
                              Ease ease = Ease::OutQuad); // of a layout rectangle, from its anchors
    static Tween MoveWorld(Node& node, glm::vec2 to, float seconds, Ease ease = Ease::OutQuad);
    static Tween Scale(Node& node, glm::vec2 to, float seconds, Ease ease = Ease::OutQuad);
    static Tween Scale(Node& node, float to, float seconds, Ease ease = Ease::OutQuad) { return Scale(node, glm::vec2(to), seconds, ease); }
    static Tween Size(Node& node, glm::vec2 to, float seconds, Ease ease = Ease::OutQuad);
    static Tween Angle(Node& node, float to, float seconds, Ease ease = Ease::OutQuad); // the whole way, 3240 degrees if asked

    // ---- of the first component on the node that has such a field
    static Tween Alpha(Node& node, float to, float seconds, Ease ease = Ease::OutQuad); // "alpha", else that of "colour"
    static Tween Colour(Node& node, ::Colour to, float seconds, Ease ease = Ease::OutQuad);
    static Tween Fill(Node& node, float to, float seconds, Ease ease = Ease::OutQuad);

    // Any number, through a setter that is called at each step.
    static Tween Value(Object& target, float from, float to, float seconds, std::function<void(float)> set, Ease ease = Ease::OutQuad);
    static Tween Value(Object& target, glm::vec2 from, glm::vec2 to, float seconds, std::function<void(glm::vec2)> set,
                       Ease ease = Ease::OutQuad);

    // One after the other, with one ease over the whole. The legs' own eases hold as well.
    static Tween Sequence(std::vector<Tween> legs, Ease ease = Ease::Linear);

    Tween& Then(std::function<void()> call); // once it has arrived
    Tween& Unscaled();                       // goes on while the game's time stands still
    void Stop();                             // where it is; calls nobody
    bool Running() const { return m_Run && !m_Run->end.Done(); }
    auto operator co_await() const { return (m_Run ? m_Run->end : Arrived()).operator co_await(); }

private:
    friend class Motion;
    struct Run {
        Ref<Object> target;
        float seconds = 0, passed = 0;
        Ease ease;
        std::function<void(float part)> set;
        std::function<void()> then;
        Completion<bool> end; // true: it has arrived
        bool unscaled = false;
        std::int64_t frame = 0; // it begins to move in the next one
        void Show(float part) { set(ease.At(part)); }
    };
    std::shared_ptr<Run> m_Run;

    static Tween Start(Object& target, float seconds, Ease ease, std::function<void(float)> set);
    template <class T, class Read, class Write>
    static Tween Go(Object& target, T to, float seconds, Ease ease, Read read, Write write);
    static Tween Field(Node& node, std::string_view name, const float* to, int count, int first, float seconds, Ease ease);
    static Completion<bool> Arrived();
    static void StepAll();
};
