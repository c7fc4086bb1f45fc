/*
 * Turns each kind of tween into a setter that takes a part of the way, and moves all of them on
 * once a frame. The setter sits in a Run that the caller's Tween shares with the list in Motion.
 * StepAll walks that list, adds the time that has passed, shows the eased part and settles `end`,
 * from which an awaiting coroutine gets its answer. A sequence takes its legs off the list and
 * drives them itself. A Tween without a Run is a valid empty one, whose methods do nothing.
 */
#include "engine/motion/Tween.h"

#include "engine/core/Log.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/motion/Motion.h"
#include "engine/scene/Fields.h"
#include "engine/scene/Node.h"

#include <algorithm>
#include <array>

Tween Tween::Start(Object& target, float seconds, Ease ease, std::function<void(float)> set) {
    Tween tween;
    // The list gets a copy of the Tween but the same Run, so Then and Unscaled still work on a
    // tween that is already listed.
    tween.m_Run = std::make_shared<Run>();
    *tween.m_Run = {.target = Ref<Object>(&target), .seconds = seconds, .ease = ease, .set = std::move(set), .frame = Frame::Number()};
    Motion::The().m_Tweens.push_back(tween);
    return tween;
}

// The way begins where the value is when the tween first moves.
template <class T, class Read, class Write>
Tween Tween::Go(Object& target, T to, float seconds, Ease ease, Read read, Write write) {
    // `from` lives in the closure between steps, hence `mutable`. Reading it late lets a leg of a
    // sequence begin where the leg before it left the value.
    return Start(target, seconds, ease, [=, from = std::optional<T>()](float part) mutable {
        if (!from) from = read();
        // From 10 to 20, a part of 0.25 writes 12.5. At 1 `to` itself is written, so that no
        // rounding stays in the end value.
        write(part == 1 ? to : *from + (to - *from) * part);
    });
}

Tween Tween::Move(Node& node, glm::vec2 to, float seconds, Ease ease) {
    // The lambdas may hold the node by reference because it is also the target, which is checked
    // before each Show.
    return Go(node, to, seconds, ease, [&node] { return glm::vec2(node.Position()); }, [&node](glm::vec2 at) { node.SetPosition(at); });
}
Tween Tween::MoveAnchored(Node& node, glm::vec2 to, float seconds, Ease ease) {
    // The setter shifts the position by what the anchored one still lacks: position 100, anchored
    // 30 and a wanted 40 give 110.
    return Go(
        node, to, seconds, ease, [&node] { return node.GetRect().position; },
        [&node](glm::vec2 at) { node.SetPosition(glm::vec2(node.Position()) - node.GetRect().position + at); });
}
Tween Tween::MoveWorld(Node& node, glm::vec2 to, float seconds, Ease ease) {
    return Go(
        node, to, seconds, ease, [&node] { return glm::vec2(node.WorldPosition()); }, [&node](glm::vec2 at) { node.SetWorldPosition(at); });
}
Tween Tween::Scale(Node& node, glm::vec2 to, float seconds, Ease ease) {
    return Go(
        node, to, seconds, ease, [&node] { return glm::vec2(node.Scale()); },
        [&node](glm::vec2 scale) { node.SetScale({scale, node.Scale().z}); });
}
Tween Tween::Size(Node& node, glm::vec2 to, float seconds, Ease ease) {
    return Go(node, to, seconds, ease, [&node] { return node.Size(); }, [&node](glm::vec2 size) { node.SetSize(size); });
}
Tween Tween::Angle(Node& node, float to, float seconds, Ease ease) {
    return Go(node, to, seconds, ease, [&node] { return node.Angle(); }, [&node](float angle) { node.SetAngle(angle); });
}

Tween Tween::Value(Object& target, float from, float to, float seconds, std::function<void(float)> set, Ease ease) {
    return Go(target, to, seconds, ease, [from] { return from; }, std::move(set));
}
Tween Tween::Value(Object& target, glm::vec2 from, glm::vec2 to, float seconds, std::function<void(glm::vec2)> set, Ease ease) {
    return Go(target, to, seconds, ease, [from] { return from; }, std::move(set));
}

// `count` numbers of a described field, from its `first` one on.
Tween Tween::Field(Node& node, std::string_view name, const float* to, int count, int first, float seconds, Ease ease) {
    for (auto& component : node.Components()) {
        const ::Field* field = component->Class().Described().Find(name);
        // The alpha of a colour has `first` 3 and `count` 1, so the field needs four floats. A
        // shorter one sends the search on to the next component.
        if (!field || field->type->Floats() < first + count) continue;
        std::array<float, 4> goal{}, from{};
        // Copied, since `to` may point at a parameter of the caller, as in Alpha, which is gone by
        // the first step.
        std::copy_n(to, count, goal.begin());
        // The target is the component, not the node, because `value` points into it. Each step
        // reads the field anew and changes only its own floats, so another tween may move the
        // rest.
        return Start(*component, seconds, ease, [=, value = field->In(component.Raw()), begun = false](float part) mutable {
            std::array<float, 4> now{};
            ReadFloats(*field->type, value, now.data());
            if (!std::exchange(begun, true)) from = now;
            for (int i = 0; i < count; ++i) now[first + i] = from[first + i] + (goal[i] - from[first + i]) * part;
            WriteFloats(*field->type, value, now.data());
        });
    }
    return {};
}
Tween Tween::Alpha(Node& node, float to, float seconds, Ease ease) {
    Tween tween = Field(node, "alpha", &to, 1, 0, seconds, ease);
    if (!tween.m_Run) tween = Field(node, "colour", &to, 1, 3, seconds, ease);
    if (!tween.m_Run) Log::Error("{} has no alpha", node.Path());
    return tween;
}
Tween Tween::Colour(Node& node, ::Colour to, float seconds, Ease ease) {
    Tween tween = Field(node, "colour", &to.r, 4, 0, seconds, ease);
    if (!tween.m_Run) Log::Error("{} has no colour", node.Path());
    return tween;
}
Tween Tween::Fill(Node& node, float to, float seconds, Ease ease) {
    Tween tween = Field(node, "fill", &to, 1, 0, seconds, ease);
    if (!tween.m_Run) Log::Error("{} has no fill", node.Path());
    return tween;
}

Tween Tween::Sequence(std::vector<Tween> legs, Ease ease) {
    std::erase_if(legs, [](auto& leg) { return !leg.m_Run; });
    if (legs.empty()) return {};
    float seconds = 0;
    for (auto& leg : legs) {
        seconds += leg.m_Run->seconds;
        // Left in the list, a leg would also be moved by its own clock.
        std::erase_if(Motion::The().m_Tweens, [&](auto& one) { return one.m_Run == leg.m_Run; }); // moved from here
    }
    // The sequence ends with the first leg's target. A later leg whose target is dead shows
    // nothing, but its time still passes.
    Object& target = *legs[0].m_Run->target;
    return Start(target, seconds, ease, [legs = std::move(legs), seconds, leg = std::size_t(0), before = 0.f](float part) mutable {
        // Legs of 0.2 and 0.3 seconds at part 0.6: 0.3 seconds have passed, so the first is shown
        // at 1 and the second at 0.1 / 0.3. One step may finish several legs, and each gets its
        // full end value before the next begins.
        for (; leg < legs.size(); before += legs[leg++].m_Run->seconds) {
            Run& run = *legs[leg].m_Run;
            float passed = part * seconds - before;
            bool whole = part == 1 || passed >= run.seconds;
            if (run.target) run.Show(whole ? 1 : std::max(0.f, passed / run.seconds));
            if (!whole) return;
        }
    });
}

Tween& Tween::Then(std::function<void()> call) {
    if (m_Run) m_Run->then = std::move(call);
    return *this;
}
Tween& Tween::Unscaled() {
    if (m_Run) m_Run->unscaled = true;
    return *this;
}
void Tween::Stop() {
    if (m_Run) m_Run->end.Set(false);
}
Completion<bool> Tween::Arrived() {
    Completion<bool> end;
    end.Set(true);
    return end;
}

void Tween::StepAll() {
    auto& tweens = Motion::The().m_Tweens;
    // By index, because a setter or a `then` may start a tween and so make the vector grow; `run`
    // is a copy for the same reason.
    for (std::size_t i = 0; i < tweens.size(); ++i) {
        auto run = tweens[i].m_Run;
        if (run->end.Done() || run->frame == Frame::Number()) continue;
        if (!run->target) {
            run->end.Set(false);
            continue;
        }
        run->passed += run->unscaled ? Time::UnscaledDelta() : Time::Delta();
        // The small allowance lets a sum of frame times that falls just short through rounding
        // count as arrived.
        bool arrived = run->passed >= run->seconds - 1e-5f;
        Safely(*run->target, [&] {
            run->Show(arrived ? 1 : run->passed / run->seconds);
            // `end` is settled before the call, so Running is already false inside `then`.
            if (arrived && run->end.Set(true) && run->then) run->then();
        });
    }
    std::erase_if(tweens, [](auto& tween) { return tween.m_Run->end.Done(); });
}
