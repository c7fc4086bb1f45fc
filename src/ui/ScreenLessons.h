#pragma once
#include "engine/core/Object.h"
#include "engine/core/Service.h"
#include "engine/frame/OneShot.h"
#include "engine/frame/Task.h"

#include <functional>
#include <vector>

class Node;

// Lessons that point at something on the screen. The tutorials register themselves as Service<ScreenLessons>, and know
// each step's words and shapes. Without them no lesson is due. Steps are the numbers of Enum_CD2_1_Guide_gt.
class ScreenLessons {
public:
    using Done = std::function<void()>;

    virtual ~ScreenLessons() = default;
    virtual bool IsDue(int step) = 0;                                               // it wasn't completed yet
    virtual void Show(int step, std::vector<Ref<Node>> targets, Done complete) = 0; // it comes once, however the step ends
    virtual bool WasFollowed() { return true; }

    static bool Due(int step) {
        auto* lessons = Service<ScreenLessons>::Get();
        return lessons && lessons->IsDue(step);
    }
    // For a completion that taps or opens something for the player: false when its step has failed or was refused.
    static bool Followed() {
        auto* lessons = Service<ScreenLessons>::Get();
        return !lessons || lessons->WasFollowed();
    }
    // Completes at once when it isn't due.
    static void PointAt(int step, std::vector<Ref<Node>> targets, Done complete = {}) {
        if (Due(step)) Service<ScreenLessons>::Get()->Show(step, std::move(targets), std::move(complete));
        else if (complete) complete();
    }
    // The same as a task: true when it was due, and the player has followed it.
    static Task<bool> Teach(int step, std::vector<Ref<Node>> targets) {
        if (!Due(step)) co_return false;
        Completion<bool> followed;
        PointAt(step, std::move(targets), OneShot<>("a lesson", [followed]() mutable { followed.Set(Followed()); }));
        co_return co_await followed;
    }
};
