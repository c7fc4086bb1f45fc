/*
 * Runs callbacks later as routines on a component whose node is looked up by name and made when it
 * isn't found.
 */
#include "foundation/YmCoroutineInstance.h"

#include "engine/Scene.h"

YmCoroutineInstance& YmCoroutineInstance::Instance() {
    static constexpr std::string_view name = "__YmCoroutineInstance__";
    Node* host = Scene::Find(name);
    if (!host) host = Node::New(std::string(name));
    return *host->GetOrAdd<YmCoroutineInstance>();
}

namespace {
// Both parameters are taken by value: the routine outlives the call that started it, and
// references would dangle.
Task<> CallAfter(Wait wait, std::function<void()> completed) {
    co_await wait;
    completed();
}
} // namespace

void YmCoroutineInstance::Delay(float seconds, std::function<void()> completed) { StartRoutine(CallAfter(Seconds(seconds), std::move(completed))); }
void YmCoroutineInstance::DelayFrame(std::function<void()> completed) { StartRoutine(CallAfter(EndOfFrame(), std::move(completed))); }
