/*
 * Drives the animation phase: delayed calls, then tweens, then the listed components, then the
 * calls delayed meanwhile. StartMoving and StopMoving keep that list, which Step walks and tidies.
 */
#include "engine/motion/Motion.h"

#include "engine/core/Service.h"
#include "engine/frame/Frame.h"
#include "engine/frame/Time.h"
#include "engine/motion/Tween.h"

#include <algorithm>

void Moving::StartMoving() {
    if (m_Listed) return;
    m_Listed = true;
    Motion::The().m_Moving.push_back(this);
}
void Moving::StopMoving() {
    if (!m_Listed) return;
    m_Listed = false;
    auto& list = Motion::The().m_Moving;
    // Leaves a gap rather than erasing, as Step may be walking the list by index; it removes gaps
    // after its loop.
    if (auto found = std::ranges::find(list, this); found != list.end()) *found = nullptr;
}

Motion::Motion() : m_Step(Frame::On(Frame::Phase::Animations, [this] { Step(); })) {}
Motion& Motion::The() { return Instances::Of<Motion>(); }
void Motion::Later(std::function<void()> call) { The().m_Later.push_back(std::move(call)); }

void Motion::Step() {
    auto callLate = [this] {
        // Swapped out first, so that a call may add others; the outer loop takes those up.
        while (!m_Later.empty())
            for (auto calls = std::exchange(m_Later, {}); auto& call : calls) Safely("animation", call);
    };
    callLate();
    Tween::StepAll();
    float seconds = Time::Delta();
    for (std::size_t i = 0, count = m_Moving.size(); i < count; ++i) // newcomers move from the next frame on
        if (m_Moving[i]) Safely("animation", [&] { m_Moving[i]->Move(seconds); });
    std::erase(m_Moving, nullptr);
    callLate();
}
