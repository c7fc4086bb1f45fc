#pragma once
#include "engine/core/Object.h"
#include "engine/core/Service.h"
#include "engine/frame/Task.h"

#include <vector>

class Node;

// Lessons that point at something on the screen. The tutorials register themselves as Service<ScreenLessons>, and know
// each step's words and shapes. Without them no lesson is due. Steps are the numbers of Enum_CD2_1_Guide_gt.
class ScreenLessons {
public:
    virtual ~ScreenLessons() = default;
    virtual bool IsDue(int step) = 0;                                      // it wasn't completed yet
    virtual Task<bool> Show(int step, std::vector<Ref<Node>> targets) = 0; // false: it has failed, or was refused or waved away

    static bool Due(int step) {
        auto* lessons = Service<ScreenLessons>::Get();
        return lessons && lessons->IsDue(step);
    }
    // True when it was due, and the player has followed it.
    static Task<bool> Teach(int step, std::vector<Ref<Node>> targets) {
        co_return Due(step) && co_await Service<ScreenLessons>::Get()->Show(step, std::move(targets));
    }
};
