#pragma once
#include "engine/scene/Component.h"

// A hidden host in the scene, for callbacks and routines of code that is no component itself. It goes with its scene.
class YmCoroutineInstance final : public Component {
    COMPONENT(YmCoroutineInstance)
public:
    static YmCoroutineInstance& Instance();

    void Delay(float seconds, std::function<void()> completed); // of game time; never inside the call
    void DelayFrame(std::function<void()> completed);           // once this frame is drawn
    Routine OnStartCoroutine(Task<> routine) { return StartRoutine(std::move(routine)); }
    void HttpRequestGet(std::string url, std::function<void(const std::string& text)> success, std::function<void()> failed);
};
